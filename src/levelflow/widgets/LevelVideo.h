#pragma once
#include "economy/services/Adverts.h"
#include "engine/core/Object.h"

#include <memory>

class Node;

// A video that a popup offers: whether there is one, its statistics, and one request at a time. It hears nothing after its owner's end.
class LevelVideo {
public:
    struct Kind {
        VideoPlace place;
        const char* page;     // for analytics
        int shown, rewarded;  // statistics events
        bool inLevel = false; // a level has one of these; while it plays, the level can't be lost or paused
    };
    static constexpr double PatienceSeconds = 5; // without an answer, its button works again

    explicit LevelVideo(Kind kind) : m_Kind(kind) {}
    bool Available() const;
    void ShowButton(Node& button, bool shown); // the first time is reported
    void ReportButton() const;
    void Play(Object& owner, Adverts::Show rewarded, Adverts::Pay pay = {}); // nothing while one is asked for

private:
    struct Request;
    Kind m_Kind;
    bool m_Reported = false;
    std::shared_ptr<Request> m_Request;
};
