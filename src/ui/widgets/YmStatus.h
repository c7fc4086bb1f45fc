#pragma once
#include "engine/layout/Graphic.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

#include <array>

// One value over time: how it is now as a number, and its last half minute as bars.
class StatusGraph final : public Graphic {
    COMPONENT(StatusGraph)
public:
    static constexpr int Samples = 60;

    void Add(float value, float scale, float warning, bool warnAbove); // all in the same unit

protected:
    void Build(Mesh& mesh) override;

private:
    std::array<float, Samples> m_Values{}; // a ring, as parts of the height
    int m_Index = 0;
    float m_Warning = 1;
    bool m_WarnAbove = true;
};

// Frames a second, memory of the process and memory in use, in a corner of the screen.
class YmStatus final : public Component, public Bound {
    COMPONENT(YmStatus)
public:
    void Awake() override { Bind(*GetNode()); }
    void Update() override;

private:
    // The scale grows by steps with what is used, up to `max`.
    struct Memory {
        int max, warn, scale, step;
    };
    Child<StatusGraph> m_FPSImage{this, "FPSImage"}, m_MemAllocatedImage{this, "RamAllocImage"}, m_MemScriptImage{this, "RamHeapImage"};
    Child<Text> m_FPSText{this, "FPSImage/Text"}, m_MemAllocatedText{this, "RamAllocImage/Text"},
        m_MemScriptText{this, "RamHeapImage/Text"};
    Memory m_Allocated{1720, 1024, 64, 64}, m_Heap{256, 160, 16, 16};
    double m_LastInterval = 0;
    int m_Frames = 0;

    static void Show(Memory& memory, std::size_t bytes, std::string_view label, StatusGraph& graph, Text& text);
};
