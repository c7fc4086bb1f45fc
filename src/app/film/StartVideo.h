#pragma once
#include "app/film/FilmPlayer.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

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

    static void Prepare();                      // so that it begins without a wait
    static Task<Ref<StartVideo>> LoadAndPlay(); // none when there is no film
    void Play();
    Task<> ShowSkip(); // ends at the film's end or on a skip

    void ShowText(const std::string& text);
    void HideText() { m_VideoText->GetNode()->SetActive(false); }

    void OnDestroy() override;

private:
    Child<Node> m_YmUIButton{this, "SkipButton"}, m_BackgroundImage{this, "BG"}, m_VideoImage{this, "RawImage"};
    Child<FilmPlayer> m_VideoPlayer{this, "RawImage/film"};
    Child<Text> m_VideoText{this, "VideoText"};
    Tap m_OnSkip{this, "SkipButton", &StartVideo::OnSkip};
    bool m_PlayCompleted = false;

    void OnSkip();
    void Finish();
};
