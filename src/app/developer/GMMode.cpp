#include "app/developer/GMMode.h"

void GMMode::Awake() { Bind(*GetNode()); }
