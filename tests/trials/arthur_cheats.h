/// Pages of the developers' panel for every Arthur who stands on his feet.
#pragma once
#include "tests/trials/cheat_pages.h"

namespace Varnholt {

class ArthurHero;

struct ArthurCheat {
  const char* text;
  void (*apply)(ArthurHero& arthur);
};

/// Each of his moves at once, whether he has learned it or not.
class ArthurSkillCheats : public CheatPage {
public:
  static std::span<const ArthurCheat> All();
  void OnStart() override;

private:
  FIELDS(ArthurSkillCheats)
};

/// All that cards and the first battle's script can do to him.
class ArthurCardCheats : public CheatPage {
public:
  static std::span<const ArthurCheat> All();
  void OnStart() override;

private:
  FIELDS(ArthurCardCheats)
};

}  // namespace Varnholt
