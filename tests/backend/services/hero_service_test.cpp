/*
 * Checks that each local upgrade raises one property of an owned hero by one step and marks the
 * profile for upload, while an unowned hero changes nothing.
 */
#include "tests/data/tables/test_campaign.h"

using namespace Qov;

TEST_CASE("an owned hero climbs step by step, another one not at all") {
  TestLoop loop;
  TestCampaign campaign{1};
  HeroService& heroes = campaign.app.heroService;
  heroes.UnlockHero(12, 4, GameRarity::Rare);
  heroes.UnlockHero(12, 1, GameRarity::Common);  // whoever asks for a second one gets it, and the first one climbs
  CHECK(heroes.UpgradeHeroLevelLocal(12)->level == 5);
  CHECK(heroes.UpgradeHeroStarLocal(12)->star == 2);
  CHECK(heroes.UpgradeHeroRarityLocal(12)->rarity == GameRarity::Epic);
  // The result points at the entry in the profile itself, the first of the two with id 12, not at
  // a copy.
  CHECK(heroes.UpgradeHeroLimitBreakLocal(12) == &campaign.Profile().heroes[0]);
  CHECK(campaign.Profile().heroes[0].LB == GameLimitBreak::LB1);
  CHECK(campaign.Profile().heroes.size() == 2);
  CHECK(campaign.app.SyncTags().Contains(ProfileSyncTag::Heroes));

  // Emptied first, so that a change made for hero 13 would show.
  campaign.Profile().etag = {};
  CHECK(!heroes.UpgradeHeroLevelLocal(13));
  CHECK(!campaign.Profile().etag);
}
