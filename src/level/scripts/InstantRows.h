#pragma once
#include "config/kitchen/CF9.h"

class Ym_VisualCook;

// A condition, or an action that never waits: does its work, then sends the run on or stops it.
using InstantRow = void (*)(Ym_VisualCook& run, const CF9& row);
InstantRow FindInstantRow(Enum_CF9_op op); // none for any other row
