/*
 * Gives the save test two classes that share field names but not types, with defaults that show
 * whether a value was read or left alone.
 */
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(Mood, Calm, Angry)

struct OldSave {
  std::string name = "Ann";
  std::string gone = "x";
  int level = 3;
  bool isOpen = true;
  Mood mood = Mood::Angry;
  std::vector<int> seen{1, 2};
  FIELDS(OldSave, name, gone, level, isOpen, mood, seen)
};
struct NewSave {
  std::string name;
  std::string level;
  float isOpen = 0;
  Mood mood = Mood::Calm;
  int seen = 7;
  int added = 5;
  FIELDS(NewSave, name, level, isOpen, mood, seen, added)
};

}  // namespace Varnholt
