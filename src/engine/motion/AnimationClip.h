#pragma once
#include "engine/files/Asset.h"
#include "engine/motion/Ease.h"

#include <array>

class Node;
struct Markup;

// What happens to a tree of nodes in the course of some seconds. Clips never change; all who play one share it.
class AnimationClip final : public Asset {
public:
    static constexpr std::string_view ClassName = "AnimationClip", Ending = ".xml";
    static Ref<AnimationClip> Read(const std::string& name); // one of the kit
    static Ref<AnimationClip> From(const Markup& markup);

    struct Key {
        float time = 0;
        Ease ease; // of the way that leads to it
        std::array<float, 4> value{};
        std::string text; // as it was written, for what can't flow
    };
    struct Track {
        std::string path;  // from the node that plays
        std::string field; // "scale", or "CanvasGroup.alpha"
        std::vector<Key> keys;
        std::string where; // file and line
    };
    struct Event {
        float time = 0;
        std::string call, text; // a handler among the playing node's components
        std::string where;      // file and line
    };

    const std::string& Name() const { return m_Name; }
    float Seconds() const { return m_Seconds; }
    bool Loops() const { return m_Loops; }
    const std::vector<Track>& Tracks() const { return m_Tracks; }
    const std::vector<Event>& Events() const { return m_Events; } // by time

    // Whether it can play on this node of a template. Logs what it doesn't find there, and loads what its keys name.
    Task<> Fit(const Node& node, const std::string& file);
    Ref<Asset> Named(std::string_view key) const; // a picture or sound in its keys

private:
    std::string m_Name;
    float m_Seconds = 0;
    bool m_Loops = false;
    std::vector<Track> m_Tracks;
    std::vector<Event> m_Events;
    std::vector<std::pair<std::string, Ref<Asset>>> m_Assets;
};

// Where someone is in a clip.
class Playhead {
public:
    enum class Moment { None, Event, Round };

    void Start(const AnimationClip* clip, float time = 0);
    // Goes on to the next moment, if `seconds` reach that far, and takes from them what it needed.
    Moment Next(float& seconds, float rate, bool loops);
    const AnimationClip* Clip() const { return m_Clip.Raw(); }
    const AnimationClip::Event& Event() const { return m_Clip->Events()[m_Event - 1]; } // the last one
    float Time() const { return m_Time; }
    int Rounds() const { return m_Rounds; } // that are over

private:
    Ref<const AnimationClip> m_Clip;
    float m_Time = 0;
    std::size_t m_Event = 0; // the next one
    int m_Rounds = 0;
};
