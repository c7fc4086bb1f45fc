#pragma once
#include "engine/pictures/Colour.h"
#include "ui/touch/YmUIButton.h"

class Picture;

// A button that is on or off and shows a picture for each. It switches itself only while nobody listens to its taps.
class YmUISelectButton final : public YmUIButton {
    COMPONENT(YmUISelectButton)
public:
    Ref<Picture> NormalSpriteFrame, SelectSpriteFrame;

    bool Select() const { return select; }
    void SetSelect(bool value);
    void SetSelectedChangedHandle(std::function<void(YmUISelectButton&, bool)> handle) { OnSelectedChangedHandle = std::move(handle); }

    void Describe(Fields& f) override;
    void Start() override { SetSelect(select); }
    void OnTouched() override;

private:
    bool select = false;
    std::function<void(YmUISelectButton&, bool)> OnSelectedChangedHandle;
};

// The same with two colours for one picture.
class YmUISelectButtonDefault final : public YmUIButton {
    COMPONENT(YmUISelectButtonDefault)
public:
    Colour NormalColor, SelectColor;

    bool Select() const { return select; }
    void SetSelect(bool value);
    void SetSelectedChangedHandle(std::function<void(bool)> handle) { OnSelectedChangedHandle = std::move(handle); }

    void Describe(Fields& f) override;
    void Start() override { SetSelect(select); }
    void OnTouched() override;

private:
    bool select = false;
    std::function<void(bool)> OnSelectedChangedHandle;
};
