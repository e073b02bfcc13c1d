/*
 * Holds an open descriptor on the lock file and tries, on request, to take an flock on it without
 * waiting.
 */
#include "engine/data/FileLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace engine {

FileLock::FileLock(const std::string& path) : path(path) {
    if (const auto slash = path.rfind('/'); slash != path.npos) Files::MakeFolder(path.substr(0, slash));
    file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    // Kept for Take to report, since errno may have changed by then.
    openError = errno;
}

FileLock::~FileLock() {
    if (file >= 0) close(file);
}

FileResult FileLock::Take() {
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) == 0) return {};
    const int error = file >= 0 ? errno : openError;
    return {error == EWOULDBLOCK ? FileFailure::InUse : FileFailure::Other,
            path + ": " + std::generic_category().message(error)};
}

}  // namespace engine
