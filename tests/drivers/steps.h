/// What a session can say. Any file of this folder adds a step, or an option, with one line:
///
///   static const StepForm holdStep("hold THING SECONDS", "keeps a finger on it", [](Testbed& game, const Step& step) {
///     ... step.texts[0] ... step.numbers[0] ...
///   });
#pragma once
#include "engine/precompiled.h"

class Testbed;

/// A step that fails throws this.
struct Problem : std::runtime_error {
  using runtime_error::runtime_error;
};

/// One line of a session, understood.
struct Step {
  std::vector<std::string> texts;  // in the order of its form
  std::vector<double> numbers;
  void (*act)(Testbed& game, const Step& step) = nullptr;
};

/// In a form, N, X, Y and SECONDS stand for a number, other words in capitals for a text of one word or more, and the
/// rest for themselves. A STEP is a text that is itself a step. A step may have several forms: the first that fits
/// counts. ./play --help reads both texts from the code.
struct StepForm {
  StepForm(const char* form, const char* help, void (*act)(Testbed& game, const Step& step));
};

/// Throws when no form fits.
Step ReadStep(const std::string& line);

/// An option with a value. `apply` runs once, before the first scene of the first start; a game that is given such an
/// option plays on a device and a backend of its own.
struct DriverOption {
  DriverOption(const char* name, const char* value, const char* help,
               void (*apply)(Testbed& game, const std::string& value));
};

/// Runs before the first scene of every start, after the options: by then every `Static` has forgotten what it was
/// told.
struct AtEveryStart {
  explicit AtEveryStart(void (*prepare)(Testbed& game));
};

std::vector<std::string> WordsOf(const std::string& line);
