#pragma once

// What the map asks of features that may be absent. Each registers itself as Service<...>.

// The popups that open by themselves on the map.
class MapPopupQueue {
public:
    virtual ~MapPopupQueue() = default;
    virtual void ClearAllPopup() = 0;
};

// An event that "play next" leads to while it is available, in place of the next level.
class PlayNextEvent {
public:
    virtual ~PlayNextEvent() = default;
    virtual bool IsActAvailable() = 0;
    virtual void Enter() = 0;
};

// Tells of the daily tasks that were finished since it was last asked.
class MapTaskTips {
public:
    virtual ~MapTaskTips() = default;
    virtual void CheckTips() = 0;
};
