#pragma once
#include "engine/pictures/Picture.h"
#include "engine/scene/Component.h"

#include <array>

class RunningLevel;

// A picture or its visibility that follows the level of a device or a food in the running level.
class LevelLook : public Component {
public:
    void Describe(Fields& f) override;
    virtual void Init(int level) = 0;
    static void InitAll(const Node& root); // all below it, inactive ones too

protected:
    void Follow(const RunningLevel& level);
    enum class Of { Device, Food };
    explicit LevelLook(Of of) : m_Of(of) {}

private:
    Of m_Of;
    int m_Id = 0;
};

// Another picture for each level; the first for any other.
template <class Shows>
class LevelPicture : public LevelLook {
public:
    using LevelLook::LevelLook;
    std::array<Ref<Picture>, 3> m_Pictures;

    void Describe(Fields& f) override;
    void Init(int level) override;
};

// Seen at some levels only.
class LevelSight : public LevelLook {
public:
    using LevelLook::LevelLook;
    std::array<bool, 4> m_Show{}; // at levels 1 to 3; the first one: at any level

    void Describe(Fields& f) override;
    void Init(int level) override;
    void Awake() override; // some stand in the room, where nobody calls them
};

class SpriteRenderer;
class Image;

#define LEVEL_LOOK(Name, Base, What) \
    class Name final : public Base { \
        COMPONENT(Name) \
    public: \
        Name() : Base(Of::What) {} \
    };
LEVEL_LOOK(Ym_SpriteWithDeviceLv, LevelPicture<SpriteRenderer>, Device)
LEVEL_LOOK(Ym_SpriteWithFoodLv, LevelPicture<SpriteRenderer>, Food)
LEVEL_LOOK(Ym_FoodSpriteWithDeviceLv, LevelPicture<SpriteRenderer>, Device)
LEVEL_LOOK(Ym_FoodSpriteWithLv, LevelPicture<SpriteRenderer>, Food)
LEVEL_LOOK(Ym_ImageWithDeviceLv, LevelPicture<Image>, Device)
LEVEL_LOOK(Ym_ImageWithFoodLv, LevelPicture<Image>, Food)
LEVEL_LOOK(Ym_FoodImageWithLv, LevelPicture<Image>, Device)
LEVEL_LOOK(Ym_FoodImageWithFoodLv, LevelPicture<Image>, Food)
LEVEL_LOOK(Ym_SpriteEnableWithDeviceLv, LevelSight, Device)
LEVEL_LOOK(Ym_SpriteEnableWithFoodLv, LevelSight, Food)
#undef LEVEL_LOOK
