/*
 * Holds the parts of the singleton templates that need no class, only its type_info or the
 * component's own node.
 */
#include "game/core/singleton.h"

#include "engine/base/log.h"

namespace Varnholt {

void SingleInstance::WarnOfNone(const std::type_info& type) {
  LogWarning("Singleton Instance null!!!" + CleanTypeName(type));
}

Node* SingleInstance::NewObject(const std::type_info& type) { return NewNode(CleanTypeName(type)); }

void SingletonBase::KeepWhenAsked() {
  if (isDontDestroy) node->KeepAcrossScenes();
}

}  // namespace Varnholt
