/// How windows come and go.
#pragma once
#include "engine/scenes/closing.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"

namespace Engine {

class AlphaGroup;

/// Springs in whenever its object is activated, and may leave by itself; in the player's time.
class PopIn : public Component, public IClosing {
public:
  void Open() { node->SetActive(true); }
  /// Shrinks away, then deactivates its object.
  void Close();
  bool IsClosing() const override { return leaving.IsRunning(); }
  /// Deactivates any object, softly if it has one of these.
  static void Hide(Node& shown);

  void OnEnable() override;

private:
  void Show(float progress);
  Routine Leave();

  Ref<Node> body;  // what springs; all of it fades
  float seconds = 0.28f;
  float smallest = 0.7f;
  float stays = 0;  // seconds until it closes by itself; 0 waits for Close
  FIELDS(PopIn, body, seconds, smallest, stays)
  METHODS(PopIn, Open, Close)

  Tween coming, leaving;
};

}  // namespace Engine
