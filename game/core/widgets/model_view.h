#pragma once
#include "engine/ui/image_view.h"
#include "game/core/names.h"

namespace Engine {
class Camera;
class CameraTexture;
class OutlineRenderer;
}  // namespace Engine

namespace Varnholt {

/// Shows lit, outlined models in a screen. They stand in a studio, which leaves the canvas for a lonely place in the
/// world, where a camera of its own sees them and nothing else.
class ModelView : public ImageView {
public:
  /// A copy of the template at a place of the studio.
  Node* Put(Node& model, Node& place);

  void OnLate() override;
  void OnDisable() override;
  void OnDestroy() override;

private:
  void MoveOut();
  void FitPicture();
  void Adopt(Node& model);

  Ref<Node> studio;  // inactive
  Ref<Camera> camera;
  Ref<OutlineRenderer> outline;
  float seenHeight =
      0;  // units that the camera's angle shows; more or less of them show more or less. 0: all there are
  bool alwaysSmooth = false;  // in low quality too
  FIELDS(ModelView, studio, camera, outline, seenHeight, alwaysSmooth)

  Ref<CameraTexture> picture;
  float angle = 0;  // that content gave the camera
};

}  // namespace Varnholt
