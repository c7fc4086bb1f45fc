/*
 * Shows the opening film on a node that survives scene changes. LoadAndPlay creates and binds it,
 * Play hands over to the FilmPlayer, and that one's end or a tap on the button leads to Finish.
 * From then on m_PlayCompleted is true, which ends the wait in ShowSkip, and the node destroys
 * itself after the fade.
 */
#pragma once
#include "app/film/FilmPlayer.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/player/GUserData.h"

// The film of the first start. It lies over everything, and the game loads behind it.
class StartVideo final : public Component, public Bound {
    COMPONENT(StartVideo)
public:
    static constexpr float FadeSeconds = 0.2f;
    struct DVideoText {
        std::string text;
        float startTime = 0, endTime = 0;
    };
    std::vector<DVideoText> m_VideoTextList; // our film has no words

    static void Prepare() { YmGameResManager::LoadAssetBackgroundAsync<Template>(filmTemplate); } // so that it begins without a wait

    // The result is a Ref because the film removes itself, perhaps while the caller is still
    // loading.
    static Task<Ref<StartVideo>> LoadAndPlay() { // none when there is no film
        Ref<Template> film = co_await YmGameResManager::LoadPrefab(filmTemplate);
        if (!film || !film->Root().Get<StartVideo>()) co_return nullptr;
        Node* node = film->Instantiate();
        node->SetKept(true); // scenes change behind it
        Ref<StartVideo> video(node->Get<StartVideo>());
        video->Bind(*node);
        video->Play();
        co_return video;
    }

    void Play() {
        m_PlayCompleted = false;
        m_VideoTextList.clear();
        // Needs bound children, so Bind must come before Play.
        HideText();
        for (Node* node : {m_BackgroundImage.Get(), m_VideoImage.Get(), m_YmUIButton.Get()}) node->SetActive(false);
        Own(m_VideoPlayer->OnStarted.Add([this] {
            m_BackgroundImage->SetActive(true);
            m_VideoImage->SetActive(true);
        }));
        // The listeners are added before the player starts, or OnStarted would be missed and the
        // pictures would stay hidden.
        Own(m_VideoPlayer->OnEndReached.Add([this] { Finish(); }));
        m_VideoPlayer->Play();
    }

    Task<> ShowSkip() { // ends at the film's end or on a skip
        // The film may be over or destroyed by the time the game is ready to offer a skip; then no
        // button appears and the wait ends directly.
        if (Alive() && !m_PlayCompleted) m_YmUIButton->SetActive(true);
        co_await Until([this] { return m_PlayCompleted || !Alive(); });
    }

    void ShowText(const std::string& text) {
        // An empty text leaves the words on the screen as they are; HideText takes them away.
        if (text.empty()) return;
        m_VideoText->SetText(text);
        m_VideoText->GetNode()->SetActive(true);
    }

    void HideText() { m_VideoText->GetNode()->SetActive(false); }

    // Releases the film's template and the assets under its two folders, since they are shown once
    // and would otherwise stay loaded.
    void OnDestroy() override {
        for (std::string_view shownOnce :
             {filmTemplate.Text(), std::string_view("Assets/Kitchen/Start/Film/"), std::string_view("Assets/Kitchen/Sound/bg/film")})
            Assets::Release(shownOnce);
    }

private:
    static inline const AssetKey filmTemplate{"Assets/Kitchen/KitchenFight/Video/VideoStart.prefab"};

    Child<Node> m_YmUIButton{this, "SkipButton"}, m_BackgroundImage{this, "BG"}, m_VideoImage{this, "RawImage"};
    Child<FilmPlayer> m_VideoPlayer{this, "RawImage/film"};
    Child<Text> m_VideoText{this, "VideoText"};
    Tap m_OnSkip{this, "SkipButton", &StartVideo::OnSkip};
    bool m_PlayCompleted = false;

    void OnSkip() {
        // Only a skip has to stop the tune. After the end a late tap leaves alone whatever music
        // the game has begun by then.
        if (!m_PlayCompleted) m_VideoPlayer->StopTune();
        Finish();
    }

    void Finish() {
        // The exchange lets the first caller through and turns away the second, as when a tap
        // falls into the 0.2 seconds of the fade.
        if (std::exchange(m_PlayCompleted, true)) return;
        GUserData::Instance().SetPlayedStartVideo(true);
        GetNode()->Get<Animator>()->Play("fade_out");
        GetNode()->Destroy(FadeSeconds);
    }
};
