/// An error line in the log means a fault, and fails the test, session or bench in which it is written.
#pragma once
#include <string>

/// From here to the end of this test, error lines that contain this text are no fault. At least one has to come.
void ExpectError(std::string text);
/// The same where chance decides whether one comes.
void AllowError(std::string text);
/// How many error lines of this test so far contained this text.
int CountErrors(std::string_view text);
