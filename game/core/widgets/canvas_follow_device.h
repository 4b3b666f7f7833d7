#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Camera;
}

namespace Varnholt {

/// How a screen of that shape is filled.
struct ResolutionInfor {
  std::string name;
  float aspect = 0;            // width by height
  float camSize = 5;           // half the height that a flat camera shows
  float perspectiveSize = 60;  // angle of one with perspective
  float scaler = 0.5f;         // whether the canvas follows the width (0) or the height (1)
  FIELDS(ResolutionInfor, name, aspect, camSize, perspectiveSize, scaler)
};

/// Fits the canvas beside it, and if wanted the camera too, to the shape of the screen: between two known shapes it
/// takes what lies between.
class CanvasFollowDevice : public FastSingleton<CanvasFollowDevice> {
public:
  bool isInvert = false;  // shapes are height by width
  bool changeCamSize = false;
  std::vector<ResolutionInfor> resolutions{{"Fold 2 5G Tablet", 1.248869f},
                                           {"Ipad", 1.333984f},
                                           {"Iphone 7", 1.777778f},
                                           {"Iphone XS Max", 2.166222f},
                                           {"Fold2 5G Phone", 2.86875f}};  // from low to high
  Ref<Camera> camera;                                                      // none: the main one

  void OnWake() override;
  float Aspect() const { return aspect; }
  float CurCamSize() const { return curCamSize; }
  std::vector<ResolutionInfor> OrderResolutions() const;

private:
  void Fit();
  void Apply(const ResolutionInfor& shape, bool isBetween);

  FIELDS(CanvasFollowDevice, isInvert, changeCamSize, resolutions, camera)
  float aspect = 0, curCamSize = 0;
};

}  // namespace Varnholt
