#include "levelflow/widgets/LevelVideo.h"

#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

constexpr int LongestHoldMs = 35000;

struct LevelVideo::Request {
    double asked = Time::RealSeconds();
    bool answered = false, rewarded = false;
    Subscription holds, listens;

    void Answer() {
        answered = true;
        holds.End();
    }
};

bool LevelVideo::Available() const {
    return Adverts::Offers(m_Kind.place) && !(m_Kind.inLevel && Ym_FightManager::Instance().WatchedVideo);
}

void LevelVideo::ShowButton(Node& button, bool shown) {
    button.SetActive(shown);
    if (shown && !std::exchange(m_Reported, true)) ReportButton();
}

void LevelVideo::ReportButton() const {
    StatisticsManager::Send(StatisticsManager::Event(m_Kind.shown));
    ZRAParam record;
    if (m_Kind.inLevel) record.ParseParamFight();
    ZRAPro_SGameEvent::Instance().SendEvent_VideoAd(record.AddParam("event_page", m_Kind.page).AddParam("ads_status", "show_button"));
}

void LevelVideo::Play(Object& owner, Adverts::Show rewarded, Adverts::Pay pay) {
    auto* adverts = Service<Adverts>::Get();
    if (!adverts || (m_Request && !m_Request->answered && Time::RealSeconds() < m_Request->asked + PatienceSeconds)) return;
    auto end = [](Request& request) {
        request.Answer();
        request.listens.End();
    };
    if (m_Request) end(*m_Request);
    auto request = m_Request = std::make_shared<Request>();
    owner.Own(Subscription([request, end] { end(*request); }));
    if (m_Kind.inLevel) {
        request->holds = Controller().Hold(Ym_FightManager::Why::Advert);
        Go([request]() -> Task<> {
            co_await Milliseconds(LongestHoldMs);
            request->Answer();
        }).Forget();
    }
    auto uses = [inLevel = m_Kind.inLevel] { Controller().WatchedVideo |= inLevel; }; // one that fails doesn't
    auto onRewarded = [=, event = m_Kind.rewarded, rewarded = std::move(rewarded)](const Receipt& paid) {
        request->Answer();
        if (std::exchange(request->rewarded, true)) return;
        uses();
        StatisticsManager::Send(StatisticsManager::Event(event));
        rewarded(paid);
    };
    request->listens = adverts->ShowRewardAds(m_Kind.place, std::move(pay), onRewarded, [request] { request->Answer(); }, uses);
}
