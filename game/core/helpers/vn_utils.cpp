/*
 * Gives an object and everything below it the same tag, parents before their children.
 */
#include "game/core/helpers/vn_utils.h"

namespace Varnholt {

void VNUtils::ChangeTagRecursively(Node& obj, Tag tag) {
  obj.tag = tag;
  for (Node* child : obj.Children()) ChangeTagRecursively(*child, tag);
}

}  // namespace Varnholt
