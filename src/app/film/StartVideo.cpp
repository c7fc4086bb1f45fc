/*
 * Loads the film, plays it over the game and removes it after its end or a skip. Both ways meet in
 * Finish, which sets m_PlayCompleted; ShowSkip waits for that flag, so a caller can wait for the
 * film without knowing how it ended.
 */
#include "app/film/StartVideo.h"

#include "engine/motion/Animator.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/player/GUserData.h"

static const AssetKey filmTemplate("Assets/Kitchen/KitchenFight/Video/VideoStart.prefab");

void StartVideo::Prepare() { YmGameResManager::LoadAssetBackgroundAsync<Template>(filmTemplate); }

Task<Ref<StartVideo>> StartVideo::LoadAndPlay() {
    Ref<Template> film = co_await YmGameResManager::LoadPrefab(filmTemplate);
    // A template without this component counts as no film, so nothing is instantiated.
    if (!film || !film->Root().Get<StartVideo>()) co_return nullptr;
    Node* node = film->Instantiate();
    node->SetKept(true); // scenes change behind it
    Ref<StartVideo> video(node->Get<StartVideo>());
    // The children must be bound before Play, which uses them at once.
    video->Bind(*node);
    video->Play();
    co_return video;
}

void StartVideo::Play() {
    m_PlayCompleted = false;
    m_VideoTextList.clear();
    HideText();
    // Picture and background stay hidden until the film has started; the button waits for
    // ShowSkip.
    for (Node* node : {m_BackgroundImage.Get(), m_VideoImage.Get(), m_YmUIButton.Get()}) node->SetActive(false);
    Own(m_VideoPlayer->OnStarted.Add([this] {
        m_BackgroundImage->SetActive(true);
        m_VideoImage->SetActive(true);
    }));
    Own(m_VideoPlayer->OnEndReached.Add([this] { Finish(); }));
    m_VideoPlayer->Play();
}

Task<> StartVideo::ShowSkip() {
    if (Alive() && !m_PlayCompleted) m_YmUIButton->SetActive(true);
    co_await Until([this] { return m_PlayCompleted || !Alive(); });
}

void StartVideo::OnSkip() {
    if (!m_PlayCompleted) m_VideoPlayer->StopTune();
    Finish();
}

void StartVideo::Finish() {
    if (std::exchange(m_PlayCompleted, true)) return;
    GUserData::Instance().SetPlayedStartVideo(true);
    GetNode()->Get<Animator>()->Play("fade_out");
    // The node outlives the flag by 0.2 seconds, which leaves time for the fade.
    GetNode()->Destroy(FadeSeconds);
}

void StartVideo::ShowText(const std::string& text) {
    if (text.empty()) return;
    m_VideoText->SetText(text);
    m_VideoText->GetNode()->SetActive(true);
}

void StartVideo::OnDestroy() {
    for (std::string_view shownOnce :
         {filmTemplate.Text(), std::string_view("Assets/Kitchen/Start/Film/"), std::string_view("Assets/Kitchen/Sound/bg/film")})
        Assets::Release(shownOnce);
}
