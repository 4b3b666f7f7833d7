/// An error line in the log means a fault, and fails the test in which it is written.
#pragma once
#include <string>

/// From here to the end of this test, error lines that contain this text are no fault.
void ExpectError(std::string text);
