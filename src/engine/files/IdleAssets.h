#pragma once

// For a change of scene: gives back the assets that nobody holds, and that nobody has asked for in so many real seconds.
void ReleaseIdleAssets(double seconds);
