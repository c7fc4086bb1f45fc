#pragma once
#include "check/Check.h"
#include "engine/scene/Template.h"

// None when it can't be read. What is wrong in it is said once.
Ref<Template> LoadTemplate(Check& check, const std::string& key);
