#pragma once
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

enum class GUserGuideState { None, Wait, Doing, Complete };

// How far the tutorials are, "u10.ndb".
class GUserGuideData final : public SaveStore, public YmSingleton<GUserGuideData> {
public:
    GUserGuideData() : SaveStore("u10.ndb") {}

    Task<> Init(); // loads the table of the steps, once

    bool HasGuideComplete(int id); // true for any once all are done
    void SetGuideComplete(int id, GUserGuideState state);
    int GetCurrentGuideId(); // -1 once all are done
    void SetCurrentGuideId(int id);
    void SetAllDone();

    static bool WriteFileFromMemory(std::string_view image) { return Instance().ReplaceFile(image); }

private:
    bool m_Loaded = false;
    std::optional<bool> m_AllDone;
    std::optional<int> m_CurrentGuideId;
    std::map<int, GUserGuideState> m_CompletedGuide;

    bool AllDone();
    void Forget() override;
};
