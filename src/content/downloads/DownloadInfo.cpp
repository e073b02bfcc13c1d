/*
 * Turns a download into indented text from the fields that Describe lists; bytes isn't among them,
 * so the text doesn't grow with the file.
 */
#include "content/downloads/DownloadInfo.h"

#include "engine/data/Record.h"

namespace content {

std::string DownloadInfo::ToString() const { return WriteRecord(*this, {.indented = true}); }

void DownloadInfo::Describe(TypeBuilder<DownloadInfo>& t) {
    using S = DownloadInfo;
    t.Fields<&S::downloadedTime, &S::url, &S::localPath, &S::loadFromCache, &S::content>();
}

}  // namespace content
