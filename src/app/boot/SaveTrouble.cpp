/*
 * Tells the player about saves that fail, at two times. TellAtStart looks for trouble before the
 * game goes on, and ends the game if there is some. FullDisk listens for refused saves during
 * play, shows one message, then tries the folder until it can be written again.
 */
#include "app/boot/SaveTrouble.h"

#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "foundation/core/YmSingleton.h"
#include "foundation/saves/SaveFileState.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/saves/SaveFolder.h"
#include "userdata/start/BootMoment.h"

namespace {

const TextId CantSave{9609544}, DiskIsFull{9609545}, SavesAgain{9609546}, NoFolder{9609547}, Confirm{9100004};
const TextId NewVersion{9604020}, NewerSave{9609548}, Update{9604022}, Leave{9602041};
constexpr float SecondsBetweenTries = 10;

class FullDisk : public YmSingleton<FullDisk> {
    bool m_Told = false;
    Subscription m_OnRefused = SaveFileState::OnRefused().Add([this] {
        // The first refusal sets the flag and starts Tell; later ones do nothing until Tell clears
        // it, so a run of failed saves gives one message.
        if (!std::exchange(m_Told, true)) Tell().Forget();
    });

    Task<> Tell() {
        co_await NextFrame(); // whoever wanted to save is still at it
        if (!YmLanguageManager::Instance().Ready()) co_await YmLanguageManager::Instance().Init();
        MessageTips::ShowMessage(CantSave, DiskIsFull, Confirm, 0);
        // Waits before it asks, so at least ten seconds pass between the message and the good
        // news.
        do co_await Seconds(SecondsBetweenTries);
        while (!SaveFolder::CanWrite());
        m_Told = false;
        FloatTips::ShowTips(SavesAgain());
    }
};
// Creating the instance is what subscribes it, so refusals before Play is pressed go untold here.
const BootMoment fullDisk(BootMoment::PlayPressed, [] { FullDisk::Instance(); });

} // namespace

Task<bool> SaveTrouble::TellAtStart() {
    const SaveFolder::Trouble trouble = SaveFolder::FindTrouble();
    if (trouble == SaveFolder::Trouble::None) co_return true;
    const bool newer = trouble == SaveFolder::Trouble::NewerVersion;
    // The callback holds a copy of this, and setting that copy ends the wait below.
    Completion<> read;
    MessageTips::ShowMessage(newer ? NewVersion() : CantSave(), newer ? NewerSave() : NoFolder(Files::DataFolder().string()),
                             newer ? Update() : Leave(), "", [read](bool) mutable { read.Set(); });
    co_await read;
    if (newer) YmBaseSDKManager::Instance().gotoUpdate();
    Frame::Quit(1);
    co_return false;
}
