// The ways into the account's dialogs whose buttons are hidden, and out of the account.
#include "app/scenes/SceneLoader.h"
#include "app/services/AccountPages.h"
#include "engine/dev/Play.h"
#include "ui/dialogs/YmUIDialogManager.h"

static const PlayPlace dialogs([](Play& play, const PlayWords& words) {
    AccountPages& account = *Service<AccountPages>::Get();
    if (words[0] == "connect") account.ShowConnect({}, [] { SceneLoader::Instance().ReloadMainScene().Forget(); }); // as the settings do
    else if (words[0] == "erase") account.ShowEraseData();
    else if (words[0] == "app-icon") account.ShowChooseIcon();
    else return false;
    play.Wait(0.5f);
    return true;
});

static const PlayCommand signOut("sign out", "", "of the account; the save stays on this phone", [](Play& play, const PlayWords&) {
    Task<bool> answer = Service<AccountPages>::Get()->SignOut();
    if (!play.WaitFor([&] { return answer.Done(); }, 5) || !answer.await_resume()) Play::Fail("the phone refuses");
});
