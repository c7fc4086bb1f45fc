/*
 * Sets an image's picture after an asynchronous load; a request number taken beforehand tells
 * whether the result still counts.
 */
#include "ui/dialogs/YmGameResManager.h"

#include "engine/layout/Image.h"

void YmGameResManager::SetSprite(Image& image, std::string asset) {
    Go([image = Ref<Image>(&image), asset = std::move(asset), request = image.NewRequest()]() -> Task<> {
        Ref<Picture> picture = co_await LoadAssetAsync<Picture>(asset);
        if (image && image->IsLatest(request)) image->SetPicture(picture.Get());
    }).Forget();
}
