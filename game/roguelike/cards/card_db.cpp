#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

BaseCard* CardDB::GetCard(std::string_view slug) const {
  for (const Ref<BaseCard>& card : heroLimitBreakCards)
    if (card && card->slug == slug) return card.Get();
  return nullptr;
}

}  // namespace Varnholt
