/*
 * Reads a small JSON record at the first access, keeps it in memory and writes it back once
 * needSave is set.
 */
#include "player/session/TrivialDataService.h"

#include "assets/files/FileUtilities.h"

namespace player {

using assets::FileUtilities;

REGISTER_COMPONENT(TrivialDataService);

constexpr auto TrivialFile = "trivial";

void TrivialDataModel::Describe(TypeBuilder<TrivialDataModel>& t) { t.Fields<&TrivialDataModel::_eventSampling>(); }
void TrivialDataService::Describe(TypeBuilder<TrivialDataService>& t) { t.Base<SingletonMono>(); }

TrivialDataModel& TrivialDataService::Data() {
    if (!_data) InitData();
    return *_data;
}

void TrivialDataService::InitData() {
    const auto text = FileUtilities::LoadFile(TrivialFile);
    _data = TrivialDataModel();
    // A missing file or one that does not parse also sets needSave, so the next Save writes one
    // even if nobody called ShouldSave.
    if (!text || !FileUtilities::JsonDeserialize(*text, *_data)) needSave = true;
}

void TrivialDataService::Save() {
    if (needSave) FileUtilities::SaveFile(WriteRecord(Data()), TrivialFile);
}

}  // namespace player
