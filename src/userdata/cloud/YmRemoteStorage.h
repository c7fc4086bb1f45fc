#pragma once
#include "engine/scene/Component.h"
#include "userdata/cloud/CloudCopy.h"
#include "userdata/saves/CloudSave.h"

struct CloudSlot;

// Ties the save files to the phone's cloud storage. Nothing is committed until it is settled which of the two saves counts:
// by OnUseLocal or OnUseRemote, anew after each sign-in and each start. docs/account.md tells the whole way.
class YmRemoteStorage final : public Component, public CloudSave {
    COMPONENT(YmRemoteStorage)
public:
    using Summary = std::optional<AccountData>; // none: it can't be read

    static YmRemoteStorage& Instance();

    // ---- which save counts. A task that is stopped before the phone answers changes no file, whatever comes later.
    bool Inited() const { return m_RemoteStorageInited; }
    void HoldCommits() { m_RemoteStorageInited = false; }
    Task<Summary> GetLocalData();
    Task<Summary> GetRemoteData();
    bool HoldsOwnCommit(); // the cloud has what this save once held
    bool IsOwn();          // this phone's save is that of who plays, also while the cloud is silent
    bool IsAnothers();     // it was last that of another account
    bool IsIncomplete();   // something of this phone's save was damaged or lost, and may lie in the cloud
    Task<bool> OnUseLocal();
    Task<bool> BringBack();   // the cloud's copy fills the gaps of what is incomplete here, at once; then as OnUseLocal
    Task<bool> OnUseRemote(); // false: this phone's save is as it was

    // ---- once that is settled
    void SaveAllData(); // into the slots, at the end of the frame
    void SaveGameLevel() override;
    void AddRemoteBackgroundUpload();
    void CommitToServer(bool immediately); // at the end of the frame; else not within 30 seconds of the last
    void CommitNow() override { CommitToServer(true); }
    Task<> CommitData();

    // ---- the end of it all
    Task<bool> DeleteRemoteData();
    bool ClearAllData(); // every save file

    void Update() override;

private:
    struct Packed {
        std::string image, text;
    };
    bool m_RemoteStorageInited = false;
    bool m_Erased = false; // or being erased: nothing goes to the cloud any more
    bool m_SlotsAreDue = false, m_CommitIsDue = false;
    std::optional<double> m_RemoteCommitTimer; // real seconds: of the next periodic commit
    double CommiteToServerTimer = 0;           // and of the last request that was let through
    std::map<const CloudSlot*, Packed> m_Packed;
    Subscription m_AtEndOfFrame;

    void OnAdded() override;
    void OnDestroy() override;

    bool IsReady(std::string_view operation) const;
    enum class Which { Complete, All }; // an incomplete file counts only where the player decides, or has decided, for it
    void WriteSlot(const CloudSlot& slot, Which files = Which::Complete);
    void WriteSlots(Which files = Which::Complete);
    void WriteCommit(Which files = Which::Complete);
    bool ReadAllDataFromStorage(CloudCopy copy);
    bool ReplaceSave(const SaveFolder::Images& files);
    bool OnSetStorageComplete(bool success);
};
