#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// What the backend has to tell, one notice after the other, and what comes with it.
class NoticeBoardPopup : public Component {
public:
  /// `onComplete` runs once: when no notice is left, or the player has put one aside.
  void CheckAndShowNotice(Callback<> onComplete);

private:
  FIELDS(NoticeBoardPopup)
};

}  // namespace Varnholt
