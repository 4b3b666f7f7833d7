#pragma once
#include "engine/particles/line.h"
#include "game/core/names.h"

namespace Varnholt {

/// The band along which a soul is drawn. Its object is inactive until it is shown.
class SoulLineController : public Component {
public:
  void Show(Node& from, Node& target);
  void Hide() { node->SetActive(false); }
  void OnLate() override;

private:
  std::vector<Ref<Line>> vfxSoulSiphonLines;  // their points lie in the world
  Ref<Node> vfxSoulSiphonHead, vfxSoulSiphonTail;
  FIELDS(SoulLineController, vfxSoulSiphonLines, vfxSoulSiphonHead, vfxSoulSiphonTail)

  Ref<Node> point, targettrTransform;
};

}  // namespace Varnholt
