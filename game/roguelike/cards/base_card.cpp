/*
 * Holds what all cards share: giving a card to the squad, its texts, and the JSON of its tuning
 * numbers. ApplyToSquad asks CanApply about each hero, calls Apply for those who pass, and calls
 * ApplyExtra once at the end. The families differ mainly in CanApply: a class card looks for its
 * class, a hero card compares ids, and a neutral card asks that the hero lives.
 */
#include "game/roguelike/cards/base_card.h"

#include "engine/data/json.h"
#include "engine/graphics/textures/texture.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/cards/type_helper.h"

namespace Varnholt {

void BaseCard::ApplyToSquad(bool isShowEff) {
  // Each effect gets its own try, so a hero whose Apply throws costs neither the other heroes nor
  // the extra their turn.
  const auto attempt = [this](auto effect) {
    try {
      effect();
    } catch (...) {
      LogError("applying the card " + slug, std::current_exception());
    }
  };
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC())
    if (CanApply(*hero)) attempt([&] { Apply(*hero, isShowEff); });
  // Runs even when no hero could take the card.
  attempt([&] { ApplyExtra(); });
}

void BaseCard::LogNothingFor(const BaseHeroController& hero) const {
  Log(Format("The card {0} has nothing for hero {1} alone", {slug, hero.id}));
}

// Must not return: after a failed cast, As has no return statement of its own and relies on the
// throw here.
void BaseCard::RefuseHero(const BaseHeroController& hero) const {
  throw std::runtime_error(Format("hero {0} has the kit {1}, which {2} is not made for",
                                  {hero.id, TypeOf(static_cast<const Object&>(hero)).name, slug}));
}

// ---- texts

std::string BaseCard::Title() const { return Localized(cardTitle); }

std::string BaseCard::GetDescription() const { return Localized(cardDescription); }

// Keeps at most two decimals and adds no percent sign: a third gives "33.33", with the decimal
// mark of the current culture.
std::string BaseCard::Percent(float share) { return FormatNumber(share * 100, "0.##", Culture::Current()); }

std::string BaseCard::ParamsJson() const {
  const Type& type = TypeOf(static_cast<const Object&>(*this));
  const std::vector<std::string> names = SplitWords(CardParams().fieldNames);
  Value params = Value::Table();
  for (const std::string& name : names) {
    const Field* field = type.FindField(name);
    // Fields that are neither text nor unmanaged are left out without a report. The dynamic_cast
    // to const void* yields the start of the whole object, not of its BaseCard part, because the
    // field was looked up in the card's full type.
    if (!field)
      LogError(Format("CARD_PARAMS of {0} names {1}, which its FIELDS lack", {type.name, name}));
    else if (field->type->kind == Kind::Text || TypeHelper::IsUnmanaged(*field->type))
      params.Set(name, ToValue(*field->type, field->In(dynamic_cast<const void*>(this))));
  }
  return WriteJson(params, true);
}

void BaseCard::DumpParamsToJson() const { Log(ParamsJson()); }

// ---- the families

bool BaseClassSupportCard::CanApply(const BaseHeroController& hero) const {
  // A hero may belong to several classes; one match is enough.
  return std::ranges::count(hero.heroClassTypes, heroClassClassType) > 0;
}

std::string BaseClassSupportCard::GetCardTypeName() const {
  return Localized("CLASS_" + EnumToText(TypeOf<HeroClassType>(), int64_t(heroClassClassType)));
}

bool BaseHeroCard::CanApply(const BaseHeroController& hero) const { return hero.id == heroId; }

std::string BaseHeroCard::GetCardTypeName() const {
  const GameCharacterConfig* hero = CacheGameConfigs::Get().FindCharacter(heroId);
  // An id that the table lacks gives an empty name.
  return hero ? Localized(hero->slug) : "";
}

// Goes through the list in its order and calls Apply directly, without CanApply. With A, B and C
// listed and B already chosen, A and C are applied. Without a running rule nothing counts as
// chosen, so all three are applied and none is recorded.
void BaseHeroCard::ApplyAllPreviousCard(BaseHeroController& hero) {
  RoguelikeRandomRule* rule = RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance() : nullptr;
  for (const Ref<BaseHeroCard>& card : listPreviousCard) {
    if (rule && rule->HasChooseCard(*card)) continue;
    card->Apply(hero, false);
    // Recorded only after Apply has succeeded; if that throws, the card stays unchosen and the
    // rest of the list is not reached.
    if (rule) rule->BringCard(*card);
  }
}

// A hero who is dead when the card is given is passed over.
bool BaseNeutralCard::CanApply(const BaseHeroController& hero) const { return !hero.IsDead(); }

std::string BaseNeutralCard::GetCardTypeName() const { return Localized("CARD_TYPE_NEUTRAL"); }

void BaseNeutralCard::SpawnVFX(const Node& target) const {
  if (vfx.IsEmpty()) return Log("NULL VFX");
  VFXPoolManager::SpawnVFXSafe(&GetAsset<Node>(vfx.Key()), target.Position());
}

}  // namespace Varnholt
