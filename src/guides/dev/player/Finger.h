#pragma once
#include "engine/scene/Node.h"

#include <optional>

// A bot's eye and finger. It sees the active nodes, and touches only what a person could.
// A path is the end of a node's: "Bg/btn_get". A name may end in "*": "step_*/btn_get".
class Finger {
public:
    void Look(); // what it finds is what was there then
    std::vector<Node*> FindAll(std::string_view path) const;
    Node* Find(std::string_view path) const;
    std::string Buttons() const; // all within reach, to tell where it got stuck

    static bool Reaches(const Node& node); // it is on the screen, uncovered and not switched off
    bool Tap(const Node* node);            // false when it doesn't reach it
    void DragTowards(const Node& node);    // the list that it lies in, else the map
    void PressBack();
    bool Busy() const;
    static Listeners<const Node&>& OnTap(); // of any finger

private:
    std::vector<Node*> m_Seen;
    double m_BusyUntil = 0;
};
