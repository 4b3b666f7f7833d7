#include "engine/objects/object.h"

namespace Engine {

// Lives are many and small: those given back are handed out again.
static std::vector<Life*>& FreeLives() {
  static auto* lives = new std::vector<Life*>;
  return *lives;
}

Object::Object() {
  std::vector<Life*>& lives = FreeLives();
  if (lives.empty()) {
    auto* block = new std::array<Life, 256>;
    for (Life& life : *block) lives.push_back(&life);
  }
  life = lives.back();
  lives.pop_back();
  *life = Life();
}

Object::~Object() {
  life->exists = life->usable = false;
  Drop(life);
}

void Object::Free(Life* life) { FreeLives().push_back(life); }

}  // namespace Engine
