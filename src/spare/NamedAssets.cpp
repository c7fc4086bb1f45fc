#include "spare/NamedAssets.h" // so that templates know its components
