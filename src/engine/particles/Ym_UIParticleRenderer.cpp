#include "engine/particles/Ym_UIParticleRenderer.h" // so that templates know the class
