#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"

// One or two new avatars or frames in the limelight; further ones aren't shown. The kit's <new-avatars/>.
class AvatarPanel final : public Component, public Bound {
    COMPONENT(AvatarPanel)
public:
    static Task<> CacheAvatarResource(std::vector<int> avatars); // first
    static void ShowPicture(Image& image, int avatar);

    void Show(const std::vector<int>& avatars);

private:
    Child<Animator> _animator{this, ""};
    Child<Image> _avatarIcon1{this, "award_1/icon"}, _avatarIcon2{this, "award_2/icon"};
};
