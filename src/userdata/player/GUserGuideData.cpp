#include "userdata/player/GUserGuideData.h"

#include "config/game/AddressableAssetManager.h"
#include "config/game/CD2_1_Guide.h"
#include "engine/files/Asset.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

static const AssetKey lessons("Assets/Kitchen/CD/Assets/CD2_1_Guide.asset");
static std::string StateKey(int id) { return fmt::format("G_{}", id); }
static const std::string_view CurrentKey = NameOf(Enum_CD0_GConfig_event::新手引导当前引导ID);

Task<> GUserGuideData::Init() {
    if (std::exchange(m_Loaded, true)) co_return;
    auto& assets = AddressableAssetManager::Instance();
    co_await assets.LoadAssetConfig(lessons);
    if (auto* table = assets.GetAssets<CD2_1_Guide>("CD2_1_Guide")) CD2_1_Guide_Helper::Instance().CacheData(table->data);
}

void GUserGuideData::Forget() {
    m_AllDone.reset();
    m_CurrentGuideId.reset();
    m_CompletedGuide.clear();
}

bool GUserGuideData::AllDone() {
    if (!m_AllDone) m_AllDone = GetDataBase()->ReadBool("alldone");
    return *m_AllDone;
}
void GUserGuideData::SetAllDone() {
    m_AllDone = true;
    GetDataBase()->WriteBool("alldone", true);
}

bool GUserGuideData::HasGuideComplete(int id) {
    if (AllDone()) return true;
    auto [entry, isNew] = m_CompletedGuide.try_emplace(id);
    if (isNew) entry->second = GUserGuideState(GetDataBase()->ReadInt(StateKey(id)));
    return entry->second == GUserGuideState::Complete;
}
void GUserGuideData::SetGuideComplete(int id, GUserGuideState state) {
    m_CompletedGuide[id] = state;
    GetDataBase()->WriteInt(StateKey(id), int(state));
}

int GUserGuideData::GetCurrentGuideId() {
    if (AllDone()) return -1;
    if (!m_CurrentGuideId) m_CurrentGuideId = GetDataBase()->ReadInt(CurrentKey);
    return *m_CurrentGuideId;
}
void GUserGuideData::SetCurrentGuideId(int id) {
    m_CurrentGuideId = id;
    GetDataBase()->WriteInt(CurrentKey, id);
}
