#include "activities/frame/NamedAssets.h" // so that templates know its components
