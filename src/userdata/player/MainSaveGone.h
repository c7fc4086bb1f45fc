#pragma once
#include "engine/core/Service.h"

// The main save was closed, wiped or replaced: what others remember of it no longer holds.
inline Listeners<>& OnMainSaveGone() {
    struct Gone : Listeners<> {};
    return Instances::Of<Gone>();
}
