#pragma once
#include <string_view>

// A test fails when the log takes an error that it didn't announce, and when an announced one doesn't come.
// One call stands for every error with this text in it.
void ExpectError(std::string_view part);
void AllowError(std::string_view part); // it needn't come
