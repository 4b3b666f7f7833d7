/*
 * Seats a hero before a throne with a sleeping King on it and tries to damage the throne at each
 * stage of his waking and death. The site's constructor does the set-up, and `Hits` then asks the
 * throne whether it takes a blow.
 */
#include "game/buildings/garrisons/throne.h"

#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

namespace {

struct ThroneSite : BuildingSite {
  Throne& throne;
  Ref<SkeletonKingBossController> king;

  explicit ThroneSite(float distance) : throne(PlaceThrone(distance)) {
    king = throne.node->GetInChildren<SkeletonKingBossController>();
    Pass(0.5f);
  }
  // Asks the throne directly, so the answer doesn't hang on the hero's own attacks.
  bool Hits() { return throne.CheckTakeDamage(50, true, false, &Member(0)); }

private:
  Throne& PlaceThrone(float distance) {
    Enter({1});
    // The hero outlasts the King's attacks, and his own blows of 0 leave the figures alone.
    Member(0).isImmortal = true;
    Member(0).Stats().dmg = 0;
    return Place<Throne>("throne", {0, 0, distance});
  }
};

}  // namespace

TEST_CASE("the King sleeps on his throne until a hero comes near; it can't be harmed before he is dead") {
  ThroneSite site(16);
  const Vec3 seat = site.king->Position();
  site.Pass(2);
  CHECK((site.king->isSleeping && site.king->Position() == seat && seat.y > 1));
  CHECK(!site.Hits());
  site.Steer({0, 1});
  REQUIRE(site.Within(4, [&] { return site.king->IsBusy(); }));
  site.Release();
  CHECK(!Find<ThroneTrigger>());
  REQUIRE(site.Within(4, [&] { return !site.king->isSleeping; }));
  CHECK(IsOnGround(site.king->Position()));
  CHECK(site.Within(8, [&] { return site.king->IsAttacking(); }));
  CHECK(!site.Hits());
  site.king->ChangeToDead(DeathType::Normal);
  CHECK(site.Hits());
  site.Pass(4);
  // A refused hit that still took its 50 would show here as a lower health.
  CHECK((!site.king && site.throne.CurrentHealth() == 250));
}

TEST_CASE("a King who dies in his sleep, or as he leaps, gives up his throne") {
  // At 16 m he is still asleep when he dies. At 6 m he has been roused, and the waits add to the
  // half second of the constructor: he dies about 0.9 or 1.7 seconds after the throne was placed.
  for (float after : {0.0f, 0.4f, 1.2f}) {
    CAPTURE(after);
    ThroneSite site(after == 0 ? 16 : 6);
    site.Pass(after);
    site.king->ChangeToDead(DeathType::Normal);
    site.Pass(4);
    CHECK((!site.king && site.Hits()));
    site.throne.Remove(false);
    site.Frame();
    CHECK(!Find<Throne>());
  }
}
