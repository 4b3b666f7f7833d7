/*
 * Shows a hero's stats before and after a new star, and colours the stars he has.
 */
#include "game/hero_management/details/popup_ascension.h"

#include "engine/ui/image_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_data.h"
#include "game/hero_management/details/hero_stat_lines.h"

namespace Varnholt {

constexpr Color wonStar = Color::Hex(0xffa500);

void PopupAscension::Show(const HeroData& previous, const HeroData& current) {
  node->SetActive(true);
  const HeroCollectionDB& heroes = *HeroCollectionDB::instance;
  const auto before = heroes.GetFinalStatsConfig(&previous), now = heroes.GetFinalStatsConfig(&current);
  if (before && now) lines->ShowRise(*before, *now);
  // The index starts at 0, so with 3 stars the images 0, 1 and 2 light up and the rest get the
  // default colour.
  for (int i = 0; i < int(stars.size()); ++i) stars[i]->SetColor(i < current.star ? wonStar : Color());
}

}  // namespace Varnholt
