#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
class ScrollView;
}  // namespace Engine

namespace Varnholt {

/// A row of pages that comes to rest on the nearest one.
class ScrollSnap : public Component {
public:
  void OnStart() override { FindPositions(); }
  void OnFrame() override;

private:
  void FindPositions();
  void ChooseTarget();
  void MoveToTarget();

  Ref<ScrollView> scrollRect;
  Ref<Rectangle> content;
  float snapSpeed = 5;           // widths of the whole strip a second
  float snapThreshold = 0.001f;  // nearer than that it has arrived
  float velocityThreshold = 50;  // a fling runs on until it is slower
  FIELDS(ScrollSnap, scrollRect, content, snapSpeed, snapThreshold, velocityThreshold)

  std::vector<float> positions;  // of the pages, from 0 to 1
  int closestIndex = 0;
  int lastChildCount = -1;
  bool isSnapping = false;
};

}  // namespace Varnholt
