/*
 * Gathers the parts of one song search and hands them to the SDK. The setters change the stored
 * request and return the same action, so calls can be chained in whatever order suits; Run sends
 * what has been set by then. An action destroyed without Run leaves a complaint in the debug log.
 */
#include "content/search/LykSearchAction.h"

#include "content/client/LykDebug.h"
#include "content/client/LykSDK.h"
#include "content/client/Utils.h"

namespace content {

LykSearchAction::LykSearchAction(Ref<LykSDK> sdk, SearchSongRequest request, std::string pageToken)
    : sdk(std::move(sdk)),
      request(std::move(request)),
      pageToken(std::move(pageToken)),
      _code("[" + Utils::RandomCode(1) + "] ") {
    LykDebug::Log(_code + "SearchAction is created");
}

LykSearchAction::~LykSearchAction() {
    LykDebug::ErrorIf(!_executed, _code + "SearchAction is NOT executed. Please invoke method Run to execute it");
}

std::string LykSearchAction::GetSortValue(content::SortBy key) {
    // The order must follow the numbers of the enum, since the key is used as an index. A value
    // beyond the table gives an empty text.
    constexpr std::array texts{LykSortBy::NAME, LykSortBy::DURATION, LykSortBy::SPEED, LykSortBy::BIT_RATES,
                               LykSortBy::SONG_PARAMS};
    return size_t(key) < texts.size() ? texts[size_t(key)] : "";
}

LykSearchAction& LykSearchAction::SortBy(content::SortBy key, Sort_Type direction) {
    request.sortBy = GetSortValue(key);
    return Set(request.sortType, direction);
}

LykSearchAction& LykSearchAction::SortBy_SongParam(Sort_Type direction, const std::string& name) {
    request.sortBy = LykConstant::SONG_PARAM_PREFIX + name;
    return Set(request.sortType, direction);
}

void LykSearchAction::Run() {
    // Set before the search starts, so that an exception from Search does not also bring the
    // destructor's complaint.
    _executed = true;
    sdk->Search(request, pageToken, searchError, searchSuccess, limit);
    LykDebug::Log(_code + "SearchAction is executed");
}

}  // namespace content
