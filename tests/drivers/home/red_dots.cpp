/*
 * Compares the red dots a player can see with what their screens offer, where those are open, and
 * with what each dot says once it has loaded anew. LyingRedDots collects the disagreements as
 * text, and `red-dots` throws that text as a Problem. The steps `dot` and `no dot` only ask
 * whether a dot of some kind is shown, not whether it is right.
 */
#include "tests/drivers/home/red_dots.h"

#include "engine/input/sight.h"
#include "engine/ui/pointer.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/shop/item_ui_shop_gacha_pack.h"
#include "game/economy/shop/item_ui_shop_grid_ads.h"
#include "game/gear/blacksmith/show_merge_gear.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_list_scroll_view.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/home/badges/noti_button.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

/// Whether the screen offers anything now; none while it is closed.
using Offer = std::optional<bool> (*)();

bool Shows(const Component& part, std::string_view sign) {
  return WalkTree(*part.node, false, [&](const Node& inside) { return inside.name == sign; });
}

// One hero who can rise or evolve, or one card with a `New` sign, is enough for the whole screen.
// With no cards there is no verdict, which differs from false.
std::optional<bool> OfHeroes() {
  const std::vector<HeroDetailCardUI*> cards = FindAll<HeroDetailCardUI>();
  if (cards.empty()) return std::nullopt;
  return std::ranges::any_of(cards, [](const HeroDetailCardUI* card) {
    const HeroCardUI& hero = *card->node->GetInChildren<HeroCardUI>();
    return hero.CheckLevelUpAvailable() || hero.CheckEvolveAvailable() || Shows(*card, "New");
  });
}

/// Nor while it lists only a part of the gear, or has something to merge already.
std::optional<bool> OfBlacksmith() {
  const ShowMergeGear* merging = Find<ShowMergeGear>();
  if (!merging || !Shows(*merging, "AutoMerge")) return std::nullopt;
  const size_t listed = merging->node->GetInChildren<GearListScrollView>()->GetAllGearItemUI().size();
  // The list may lack the very piece that carries the sign, so 12 pieces listed out of 30 owned
  // give no verdict.
  if (listed < GearManager::Instance()->GetAllItemGear().size()) return std::nullopt;
  return Shows(*merging, "News");
}

/// Silver keys light nothing at home.
std::optional<bool> OfShop() {
  const std::vector<ItemUIShopGachaPack*> chests = FindAll<ItemUIShopGachaPack>();
  if (chests.empty()) return std::nullopt;
  return GachaDraw::FirstAffordable(
             {{ChestType::Obsidian, 1, ChestOpenType::Key}, {ChestType::Obsidian, 1, ChestOpenType::Gem}}) ||
         std::ranges::any_of(chests, [](auto* chest) { return Shows(*chest, "Free"); }) ||
         std::ranges::any_of(FindAll<ItemUIShopGridADs>(), [](auto* pack) { return Shows(*pack, "Notice"); });
}

// Kinds that aren't in this map have no screen to be compared with, and are only checked by
// loading them again.
const Map<TypeNotify, Offer> offers = {
    {TypeNotify::HeroManagement, OfHeroes}, {TypeNotify::BlackSmith, OfBlacksmith}, {TypeNotify::Shop, OfShop}};

/// Nothing lies over its button.
bool IsSeen(const NotiButton& dot) {
  const Node* front = MetAt(Vec2(dot.node->Parent()->Position()));
  // Climbs from the dot towards the root. If the front node is the dot or one of its ancestors the
  // climb stops there, which is true; a node from elsewhere is never met, and the climb ends in
  // null, which is false.
  const Node* node = dot.node;
  while (node && node != front) node = node->Parent();
  return node;
}

/// They ask the backend, and are dark until it has answered.
bool IsPatient(TypeNotify type) {
  return type == TypeNotify::League || type == TypeNotify::BattleLog || type == TypeNotify::AdventureLog;
}

}  // namespace

std::string LyingRedDots() {
  std::string lies;
  for (NotiButton* dot : FindAll<NotiButton>()) {
    if (IsPatient(dot->Type()) || !IsSeen(*dot)) continue;
    const std::string name = EnumToText(TypeOf<TypeNotify>(), int64_t(dot->Type()));
    // Has to be read before LoadNotify, which may change it: both comparisons are with what the
    // player saw.
    const bool isShown = dot->IsShown();
    // A screen without a verdict falls back on the dot's own state, and so can't contradict it.
    if (const Offer* offer = offers.Find(dot->Type()))
      if ((*offer)().value_or(isShown) != isShown) lies += "the red dot of " + name + " denies what its screen shows\n";
    // If the dot was shown and now isn't, it was `still` there; the other way round it was `not
    // yet` there.
    dot->LoadNotify();
    if (dot->IsShown() != isShown)
      lies += "the red dot of " + name + " is " + (isShown ? "still" : "not yet") + " there\n";
  }
  return lies;
}

// Any dot of the kind will do, even a covered one, as IsSeen isn't asked here.
bool IsThere(const Step& step) {
  const auto type = Chosen<TypeNotify>(step.texts[0], "red dot");
  return std::ranges::any_of(FindAll<NotiButton>(),
                             [&](const NotiButton* dot) { return dot->Type() == type && dot->IsShown(); });
}
static const StepForm dotStep("dot KIND", "that red dot is there: dot Shop", [](Testbed&, const Step& step) {
  if (!IsThere(step)) throw Problem("it isn't there");
});
static const StepForm noDotStep("no dot KIND", "it isn't", [](Testbed&, const Step& step) {
  if (IsThere(step)) throw Problem("it is there");
});

static const StepForm redDotsStep("red-dots", "each says what its screen offers", [](Testbed& game, const Step&) {
  // Frames pass before the look, so that what the last step changed can reach the dots.
  game.RunFrames();
  if (const std::string lies = LyingRedDots(); !lies.empty()) throw Problem("\n" + lies);
});

}  // namespace Varnholt
