#pragma once
#include "engine/core/Enum.h"
#include "engine/pictures/Colour.h"
#include "engine/pictures/Picture.h"
#include "engine/scene/Component.h"

// Parts of a slot, marked in its template. The view shows each in its moment.
#define TOOL_PART(Name) \
    class Name final : public Component { \
        COMPONENT(Name) \
    };
TOOL_PART(Ym_MonoDevice_Storage) // where its food lies
TOOL_PART(Ym_MonoDevice_Status_Idle)
TOOL_PART(Ym_MonoDevice_Status_Cooking2)     // done food stays on the heat
TOOL_PART(Ym_MonoDevice_Status_Cooking2Done) // burnt
TOOL_PART(Ym_MonoDevice_Status_FoodReady)
TOOL_PART(Ym_MonoDevice_ShowFood) // while it holds a food
TOOL_PART(Ym_MonoDevice_HideNoFood)
TOOL_PART(Ym_MonoDevice_ShowNoFood) // while it is empty
TOOL_PART(Ym_MonoDevice_HideFood)
TOOL_PART(Ym_MonoDevice_Status_CookingAnimation1Target) // where a figure stands that comes to pour
#undef TOOL_PART

// While it cooks. With `WithAni` its clip lasts as long as the cooking.
class Ym_MonoDevice_Status_Cooking final : public Component {
    COMPONENT(Ym_MonoDevice_Status_Cooking)
public:
    bool WithAni = false;
    void Describe(Fields& f) override;
    void Init(); // from its start, at its own pace
    void SetAnimationDuration(float milliseconds);
};

// While its food moves out.
class Ym_MonoDevice_Status_MoveFood final : public Component {
    COMPONENT(Ym_MonoDevice_Status_MoveFood)
public:
    std::string AniName; // a state of the animator beside it
    void Describe(Fields& f) override;
    Task<> PlayAnimation(); // at once where it has none
};

// A food's look whose clip lasts as long as the cooking.
class Ym_FoodAni final : public Component {
    COMPONENT(Ym_FoodAni)
public:
    bool WithAni = false;
    void Describe(Fields& f) override;
    void SetAnimationDuration(float milliseconds);
};

#define RING_TYPES(X) \
    X(Cooking, 0) \
    X(Normal, 11)    /* until it burns */ \
    X(Ice, 12)       /* until it melts */ \
    X(UsingItem, 21) /* kept from burning by super cookware */
NAMED_ENUM(Ym_MonoDevice_CookingProgressbar_Type, RING_TYPES)

// Where the ring of a slot is shown, and which one it has once its food is done.
class Ym_MonoDevice_CookingProgressbar final : public Component {
    COMPONENT(Ym_MonoDevice_CookingProgressbar)
public:
    Ym_MonoDevice_CookingProgressbar_Type PType = Ym_MonoDevice_CookingProgressbar_Type::Normal;
    Ref<Picture> icon; // what fills here, if it doesn't cook,
    Colour tint;       // and its colour
    void Describe(Fields& f) override;
};

// A figure of the whole device that follows what its slot does. The names are states of the animator beside it.
class Ym_MonoDevice_EntityAnimation final : public Component {
    COMPONENT(Ym_MonoDevice_EntityAnimation)
public:
    void Describe(Fields& f) override;
    void UpdateAnimation(int status);

private:
    std::string m_AniIdle, m_AniStart, m_AniStartLoop, m_AniCooded, m_AniStart2, m_AniCooded2, m_AniReayTrans, m_AniReay,
        _CurrentAniStateName;
};

// A part of a device that only one of its levels has.
class Ym_MonoDeviceToolLock final : public Component {
    COMPONENT(Ym_MonoDeviceToolLock)
public:
    int m_ShowLvEq = 0;
    void Describe(Fields& f) override;
};

// Only there once one of some devices has reached a level.
class Ym_MonoDevice_Visiable final : public Component {
    COMPONENT(Ym_MonoDevice_Visiable)
public:
    std::string DeviceId; // "3010;3020"
    int Level = 1;
    void Describe(Fields& f) override;
    void Init();
};
