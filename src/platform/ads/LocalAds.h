#pragma once
#include "engine/frame/Task.h"
#include "platform/phone/LocalPhone.h"

// The stand-in phone's advertising. It has videos once privacy is accepted, and an interstitial only now and then.
//     phone video cancel         also: ok, fail, never, twice, "ok after 40", a message of its own; screen: as without a script
//     phone interstitial screen  a play gets none unless it asks
class LocalAds {
public:
    static constexpr const char* Class = "com.kestrum.libmediation.AdsManager";

    static void AddTo(LocalPhone& phone);

private:
    struct Kind {
        const char* name; // of its script, and in its messages
        float seconds;
        bool rewards;
    };
    struct Today { // ads.json
        std::string day;
        int interstitials = 0;
        void Describe(Fields& f);
    };
    static constexpr Kind Video{"video", 5, true}, Interstitial{"interstitial", 3, false};

    bool m_LoadsInterstitials = false, m_LoadsVideos = false, m_Showing = false;
    double m_QuietSince = 0; // the start, or the end of the last ad

    bool HasVideo() const;
    bool HasInterstitial() const;
    void Show(const Kind& kind, bool ready);
    Task<> ShowScreen(Kind kind);
    static void Report(const Kind& kind, const char* event, double seconds = 0);
    static Today ReadToday();
};
