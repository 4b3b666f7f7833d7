#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// A link of the home screen's chain: one thing that may show by itself. Who has nothing to show asks the next one.
class AbstractAutoShowPopup {
public:
  virtual ~AbstractAutoShowPopup() = default;
  void SetNext(AbstractAutoShowPopup* next) { nextHandler = next; }
  void CheckAndShow();
  /// The next one is asked as soon as nothing lies over the home screen.
  void ContinueChain();

protected:
  /// Not while a feature that has just opened waits to be introduced.
  virtual bool NeedToShow();
  virtual void Show() = 0;

private:
  AbstractAutoShowPopup* nextHandler = nullptr;
};

}  // namespace Varnholt
