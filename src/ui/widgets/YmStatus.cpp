/*
 * A small performance display. About twice a second YmStatus turns the frames counted since the
 * last reading into a rate, reads two memory figures, and hands each value to a StatusGraph and a
 * text. The graph keeps its values in a ring and draws them as a row of bars, oldest on the left.
 */
#include "engine/frame/Time.h"
#include "engine/layout/Graphic.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

#include <malloc.h>
#include <unistd.h>
#include <array>

namespace {

std::size_t ResidentMemory() {
    std::size_t pages = 0;
    // The second field of statm is the resident size in pages, so the first is read and
    // overwritten. 25600 pages of 4096 bytes make 100 MB; a file that can't be opened leaves 0.
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return pages * std::size_t(sysconf(_SC_PAGESIZE));
}

// One value over time: how it is now as a number, and its last half minute as bars.
class StatusGraph final : public Graphic {
    COMPONENT(StatusGraph)
public:
    static constexpr int Samples = 60;

    void Add(float value, float scale, float warning, bool warnAbove) { // all in the same unit
        m_Values[m_Index] = value / scale;
        m_Index = (m_Index + 1) % Samples;
        m_Warning = warning / scale;
        m_WarnAbove = warnAbove;
        MarkMesh();
    }

protected:
    void Build(Mesh& mesh) override {
        Box area = GetNode()->Area();
        mesh.AddQuad(area, {0.16f, 0.05f, 0.15f, 0.6f});
        float width = area.Size().x / Samples;
        for (int i = 0; i < Samples; ++i) {
            // m_Index is the next slot to be written, so it holds the oldest value. Slots not
            // filled yet are 0 and give bars without height.
            float value = std::clamp(m_Values[(m_Index + i) % Samples], 0.f, 1.f);
            // With 45 frames on a scale of 90 the bar is half as high as the area and above the
            // mark of 30 / 90; with 24 it is below and counts as bad.
            bool bad = m_WarnAbove ? value > m_Warning : value < m_Warning;
            glm::vec2 corner = area.min + glm::vec2(i * width, 0);
            mesh.AddQuad({corner, corner + glm::vec2(width * 0.8f, value * area.Size().y)}, *Colour::Parse(bad ? "#F0364C" : "#55C21C"));
        }
    }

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

    void Update() override {
        ++m_Frames;
        double passed = Time::RealSeconds() - m_LastInterval;
        if (passed <= 0.5) return;
        int fps = int(m_Frames / passed);
        m_FPSImage->Add(float(fps), 90, 30, false);
        m_FPSText->SetText(fmt::format("FPS:{}", fps));
        Show(m_Allocated, ResidentMemory(), "Ram", *m_MemAllocatedImage, *m_MemAllocatedText);
        Show(m_Heap, mallinfo2().uordblks, "Heap", *m_MemScriptImage, *m_MemScriptText);
        m_Frames = 0;
        // Moves on to the moment measured above, not to a fresh one, so the time spent here
        // belongs to the next reading.
        m_LastInterval += passed;
    }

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

    static void Show(Memory& memory, std::size_t bytes, std::string_view label, StatusGraph& graph, Text& text) {
        int used = int(bytes >> 20);
        // Grows by one step a reading while the value is above 0.6 of the scale, and never
        // shrinks: 10 MB on a scale of 16 is above 9.6, so it becomes 32.
        if (memory.scale < memory.max && 0.6f * memory.scale < used) memory.scale = std::min(memory.scale + memory.step, memory.max);
        graph.Add(float(used), float(memory.scale), float(memory.warn), true);
        text.SetText(fmt::format("{}:{}MB", label, used));
    }
};

} // namespace
