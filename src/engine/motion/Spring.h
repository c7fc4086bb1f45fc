#pragma once

// Moves towards a target without swinging past it, and gets there in about `smoothTime` seconds. Keeps its speed in
// `velocity` between calls, so the target may change on the way.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds, float mostSpeed = 1e30f);
