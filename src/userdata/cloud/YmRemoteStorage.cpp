#include "userdata/cloud/YmRemoteStorage.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/saves/SaveFileState.h"
#include "platform/phone/GameServices.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/PaidOrder.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

namespace {

constexpr double FirstCommitSeconds = 60, CommitSeconds = 30;

// Whose this save is, and its latest commits, the newest first. The cloud may hold any: answers get lost, and an idle phone sends old ones.
const std::string AccountKey = fmt::format("{}ACCOUNT", CloudSlot::CommitKeys),
                  CommitsKey = fmt::format("{}CONFIRMED", CloudSlot::CommitKeys),
                  LatestKey = fmt::format("{}LATEST", CloudSlot::CommitKeys);

void Remember(const std::string& commits) {
    constexpr size_t MostLetters = 4000; // some hours without the network
    MainSave().WriteString(CommitsKey, commits.substr(0, MostLetters));
    MainSave().WriteLong(LatestKey, std::atoll(commits.c_str())); // numbers lie apart from texts: no blank page takes both
}

YmBaseSDKManager& Phone() { return YmBaseSDKManager::Instance(); }

// Each order of `from` is in `save` from now on: owed, unless it was delivered there. What a guest has bought becomes the account's.
void Owe(YmKVDataBase& save, const YmKVDataBase& from) {
    for (auto keys : {PaidOrder::Delivered, PaidOrder::Owed})
        for (const YmKVDataBase::Entry& entry : from.ReadAllData(keys)) {
            const PaidOrder order(entry.value);
            if (order.id.empty()) continue; // an older version kept none
            const std::string delivered = PaidOrder::Key(PaidOrder::Delivered, order.id);
            save.WriteString(save.HasKey(delivered) ? delivered : PaidOrder::Key(PaidOrder::Owed, order.id),
                             order.buyer.empty() ? PaidOrder::Text(order.product, order.id) : entry.value);
        }
}

} // namespace

YmRemoteStorage& YmRemoteStorage::Instance() { return GameService<YmRemoteStorage>(); }

void YmRemoteStorage::OnAdded() {
    Service<YmRemoteStorage>::Set(this);
    Service<CloudSave>::Set(this);
    m_AtEndOfFrame = Frame::On(Frame::Phase::End, [this] {
        const bool slots = std::exchange(m_SlotsAreDue, false), commit = std::exchange(m_CommitIsDue, false);
        if (commit) CommitData().Forget();
        else if (slots && Inited()) WriteSlots();
    });
}

void YmRemoteStorage::OnDestroy() {
    m_AtEndOfFrame.End();
    if (Service<YmRemoteStorage>::Get() == this) Service<YmRemoteStorage>::Set(nullptr);
    if (Service<CloudSave>::Get() == this) Service<CloudSave>::Set(nullptr);
}

// ---------------------------------------------------------------- slots

bool YmRemoteStorage::IsReady(std::string_view operation) const {
    if (!Inited()) Log::Warning("YmRemoteStorage.{} RemoteStorageInited false!", operation);
    return Inited();
}

void YmRemoteStorage::SaveAllData() { m_SlotsAreDue |= IsReady("SaveAllData"); }

void YmRemoteStorage::SaveGameLevel() {
    if (IsReady("SaveGameLevel")) WriteSlot(*CloudSlot::Find(CloudSlot::KEY_GUserLevelData));
}

// What is damaged leaves its slot as it is: that may be the only good copy.
void YmRemoteStorage::WriteSlot(const CloudSlot& slot, Which files) {
    if (files == Which::Complete && SaveFileState::IsIncomplete(slot.Path())) return;
    Packed& packed = m_Packed[&slot];
    if (auto image = slot.Image(); image != packed.image) {
        if (!image || !YmKVDataBase::IsSound(*image)) return Log::Warning("{} is damaged, and stays out of the cloud", slot.file);
        packed = {*image, image->empty() ? "" : YmZip::GetZipString(*image)};
    }
    Phone().SetData(slot.slot, packed.text);
}

void YmRemoteStorage::WriteSlots(Which files) {
    GUserData::Instance().Load(); // a copy without these two files would pass for a foreign one
    GUserMapData::Instance().GetLatestLevel();
    for (const CloudSlot& slot : CloudSlot::All()) WriteSlot(slot, files);
}

void YmRemoteStorage::WriteCommit(Which files) {
    WriteSlots(files);
    // While nothing changes for the player it keeps its time, by which the phone that has played last knows it again.
    std::string commit = Phone().GetRemoteData(CloudSlot::KEY___SyncCheck__);
    if (commit.empty() || !CloudCopy::AreAlike()) commit = std::to_string(std::int64_t(Time::ClockUtc().ToUnix()));
    Phone().SetData(CloudSlot::KEY___SyncCheck__, commit);
    std::string commits = MainSave().ReadString(CommitsKey);
    if (!commits.starts_with(commit)) commits.insert(0, commits.empty() ? commit : commit + " ");
    Remember(commits);
}

// ---------------------------------------------------------------- commits

void YmRemoteStorage::AddRemoteBackgroundUpload() {
    if (!m_RemoteCommitTimer) m_RemoteCommitTimer = Time::RealSeconds() + FirstCommitSeconds;
}

void YmRemoteStorage::Update() {
    if (!m_RemoteCommitTimer || Time::RealSeconds() <= *m_RemoteCommitTimer) return;
    m_RemoteCommitTimer = Time::RealSeconds() + CommitSeconds;
    CommitToServer(false);
}

void YmRemoteStorage::CommitToServer(bool immediately) {
    if (!Inited() || (!immediately && Time::RealSeconds() <= CommiteToServerTimer + CommitSeconds)) return;
    CommiteToServerTimer = Time::RealSeconds();
    m_CommitIsDue = true;
}

// One that fails is made up for by the next.
Task<> YmRemoteStorage::CommitData() {
    if (!Inited()) co_return Log::Warning("CommitData RemoteStorageInited False!");
    if (!Phone().IsSocialAccount()) co_return Log::Warning("CommitData IsSocialAccount False!");
    WriteCommit();
    co_await Phone().Commitdata();
}

// ---------------------------------------------------------------- which save counts

Task<YmRemoteStorage::Summary> YmRemoteStorage::GetLocalData() {
    WriteSlots(Which::All);
    co_return (co_await CloudCopy::Read(CloudCopy::Where::Local)).summary;
}

Task<YmRemoteStorage::Summary> YmRemoteStorage::GetRemoteData() { co_return (co_await CloudCopy::Read(CloudCopy::Where::Remote)).summary; }

// The main save may be lost: then the phone still knows the last one. Otherwise that may be a copy that a killed restore has only fetched.
bool YmRemoteStorage::HoldsOwnCommit() {
    const char* slot = CloudSlot::KEY___SyncCheck__;
    const std::string commit = Phone().GetRemoteData(slot);
    const bool lost = SaveFileState::IsIncomplete(CloudSlot::Find(CloudSlot::KEY_GUserData)->Path());
    return !commit.empty() && (CloudSlot::KnowsCommit(MainSave(), commit) || (lost && commit == Phone().GetData(slot)));
}

bool YmRemoteStorage::IsOwn() { return MainSave().ReadString(AccountKey) == PaidOrder::Account(); }
bool YmRemoteStorage::IsAnothers() { return !PaidOrder::IsOurs(MainSave().ReadString(AccountKey)); }

bool YmRemoteStorage::IsIncomplete() {
    return std::ranges::any_of(CloudSlot::All(), [](auto& slot) { return SaveFileState::IsIncomplete(slot.Path()); });
}

Task<bool> YmRemoteStorage::OnUseLocal() {
    if (m_Erased) co_return false; // a sign-in has answered late
    Log::Info("使用本地记录覆盖远程存档");
    if (auto cloud = YmZip::GetZipBytes(Phone().GetRemoteData(CloudSlot::KEY_GUserData)); cloud && YmKVDataBase::IsSound(*cloud))
        Owe(MainSave(), *YmKVDataBase::FromBytes(std::move(*cloud)));
    WriteCommit(Which::All);
    const std::string account = PaidOrder::Account(); // another may have signed in before the phone answers
    const bool success = (co_await Phone().SetStorageLocal()).success && PaidOrder::Account() == account;
    if (success)
        for (const CloudSlot& slot : CloudSlot::All()) SaveFileState::SetWhole(slot.Path());
    co_return OnSetStorageComplete(success);
}

Task<bool> YmRemoteStorage::BringBack() {
    const CloudCopy copy = co_await CloudCopy::Read(CloudCopy::Where::Remote);
    Remember(copy.commit); // it may have been lost
    if (!SaveFolder::BringBack(copy.files)) co_return OnSetStorageComplete(false);
    co_return co_await OnUseLocal();
}

Task<bool> YmRemoteStorage::OnUseRemote() {
    Log::Info("使用远程记录覆盖本地存档");
    HoldCommits();
    CloudCopy copy = co_await CloudCopy::Read(CloudCopy::Where::Remote);
    const bool success = copy.sound && (co_await Phone().SetStorageRemote()).success && ReadAllDataFromStorage(std::move(copy));
    co_return OnSetStorageComplete(success);
}

bool YmRemoteStorage::ReadAllDataFromStorage(CloudCopy copy) {
    Log::Info("从SDK读取数据...");
    if (copy.summary->saved)
        for (auto* key : {CloudSlot::KEY_GUserLocalData, CloudSlot::KEY_GDailyTask}) { // older copies lack them
            const CloudSlot& slot = *CloudSlot::Find(key);
            if (auto own = Files::Read(slot.Path())) copy.files.try_emplace(slot.file, *own);
        }
    std::string& main = copy.files[CloudSlot::Find(CloudSlot::KEY_GUserData)->file];
    const auto clouds = YmKVDataBase::FromBytes(main);
    Owe(*clouds, MainSave());
    main = clouds->GetBytes();
    if (!ReplaceSave(copy.files)) return false;
    GUserData::Instance().ClearTempThewCostValue();
    Remember(copy.commit);
    Log::Info("从SDK读取数据，完成");
    return true;
}

bool YmRemoteStorage::OnSetStorageComplete(bool success) {
    if (success) { // not before: after a failure all is whose it was
        MainSave().WriteString(AccountKey, PaidOrder::Account());
        Owe(MainSave(), MainSave()); // a guest's orders are the account's now
    }
    m_RemoteStorageInited |= success;
    success ? Log::Info("覆盖记录成功") : Log::Warning("覆盖记录失败：this phone's save stays");
    return success;
}

bool YmRemoteStorage::ReplaceSave(const SaveFolder::Images& files) {
    if (!SaveFolder::Replace(files)) return false;
    SGameLevelStats::Instance().Clear();
    MapDataManager::Instance().CurrentUserFightResultData.reset();
    return true;
}

// ---------------------------------------------------------------- erasing

Task<bool> YmRemoteStorage::DeleteRemoteData() {
    bool deleted = false;
    Subscription goOn([&, ready = Inited()] { // also when the wait is given up
        m_Erased = deleted;
        m_RemoteStorageInited = ready && !deleted;
    });
    m_Erased = true;
    HoldCommits();
    deleted = (co_await Phone().deleteAllData()).success;
    co_return deleted;
}

bool YmRemoteStorage::ClearAllData() {
    HoldCommits();
    Log::Info("游戏内本地所有数据清除...");
    return ReplaceSave({});
}
