// What a hero brings into a battle: stats, gear, skills, start cards, relics.
#include "engine/format/number.h"
#include "game/battle/global_game_state_manager.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/combat/attacks/character_attack_checker.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/data/global_game_setting.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/devtools/hooks.h"
#include "game/gear/gear_manager.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_collect_item.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/hero_ability_unlock_by_level_config.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

// Builds a hero for battle from its configuration, gear, cards and relics. Init sets the id first,
// then loads the skill rows, then the stats, and LoadCharacterStats adds gear, skills and start
// cards in that order. SetCustomLevel runs LoadCharacterStats again on its own, so the steps
// inside it must bear repeating. Most of them read or change the same generalConfig, which makes
// their order matter. isInitialized separates bonuses gathered during loading from those that
// reach the skills directly.
constexpr float cheatHealth = 9'999'999;
constexpr size_t piecesOfASet = 4;

void BaseHeroController::Init(int heroId, int heroLevel, GameLimitBreak heroLimitBreak,
                              CharacterAttackChecker* atkChecker, bool isNpc) {
  // The lookups of skill rows, gear and cards below all go by this id.
  id = heroId;
  // Has to come before the stats: the first LoadHeroSkill keeps these rows as the original from
  // which later copies are made.
  LoadHeroSkillStat();
  LoadCharacterStats(heroLevel, heroLimitBreak, nullptr, isNpc);
  // LoadHeroGearData returns early for an NPC, before its own FillHealth, so this call is the one
  // that covers NPCs.
  FillHealth();
  characterHeath->ShowHeathBar();
  ChooseAttackChecker(atkChecker);
  if (!isNpc) HeroUtilSkillActionPanel::LoadHeroUltimate(*this);
  PVEDataManager::AddDmgTaken(id, 0);
  PVEDataManager::AddDmgDealt(id, 0);
  PVEDataManager::AddKillCount(id, 0);
  // Reductions gathered while loading are handed over here in one sum: 0.1 from relics and 0.15
  // from the hero make 0.25.
  skillManager->DecreaseCooldownAllSkills(RelicDatabase::RootData().decreaseSkillCooldownRate +
                                          characterStasController->cooldownReduce);
  // Set after the sum is handed over, or reductions from start cards would count twice. The
  // level-up abilities come later, so theirs go straight to the skills.
  isInitialized = true;
  ApplyLevelUpAbilities();
}

void BaseHeroController::LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig,
                                            bool isNpc) {
  BaseCharacterController::LoadCharacterStats(level, limitBreak, newConfig, isNpc);
  CharacterStasConfig& stats = characterStasController->generalConfig;
  // Set before the gear is loaded, so the health of gear is added on top.
  if (DevTools::IsSandbox()) stats.hp = cheatHealth;
  LoadHeroGearData();
  // After the gear and before the cards: it makes a fresh skill configuration and skill manager,
  // so whatever cards had already given the skills would be lost.
  LoadHeroSkill();
  LoadHeroUnlockCardData(limitBreak);
  if (heroCollectItem) heroCollectItem->SetData(stats.itemCollectRange);
}

void BaseHeroController::SetCustomLevel(int customLevel, GameRarity rarity) {
  const auto* levels = HeroCollectionDB::instance->GetListHeroStatsConfigs(id);
  // With three rows, level 7 becomes 3 and level 0 becomes 1. The inner max keeps the upper bound
  // at 1 or more when the list is missing or empty, since std::clamp needs bounds in order.
  customLevel = std::clamp(customLevel, 1, std::max(levels ? int(levels->size()) : 1, 1));
  Log(Format("Set level {0}, rarity: {1}", {customLevel, GameRarityExtensions::ToDisplayName(rarity)}));
  HeroData hero;
  hero.id = id;
  hero.level = customLevel;
  hero.rarity = rarity;
  std::optional<CharacterStasConfig> stats = HeroCollectionDB::instance->GetFinalStatsConfig(&hero);
  // The pointer leads into the local optional, so it is good only for the length of this call.
  // With no stats found, nullptr is passed.
  LoadCharacterStats(customLevel, GameLimitBreakConfig::RoundHeroLevelToLimitBreak(customLevel),
                     stats ? &*stats : nullptr, false);
}

void BaseHeroController::FillHealth() {
  maxHP = characterStasController->generalConfig.hp;
  characterHeath->SetData(maxHP, *this);
}

void BaseHeroController::ChooseAttackChecker(CharacterAttackChecker* ofSquad) {
  // One such class among several is enough.
  bool fightsHandToHand = std::ranges::any_of(heroClassTypes, [](HeroClassType type) {
    return type == HeroClassType::Knight || type == HeroClassType::Fighter || type == HeroClassType::Rogue;
  });
  if (fightsHandToHand && ofSquad) {
    // Done while characterAttackLogic still holds the hero's own checker; after the next line the
    // call would concern the squad's.
    ToggleAttackChecker(false);
    characterAttackLogic->attackChecker = ofSquad;
  } else {
    // Also taken by a hand-to-hand hero that is given no squad checker, so attackChecker must
    // already be set.
    characterAttackLogic->attackChecker->Init(characterStasController->GetDetectRange());
  }
}

void BaseHeroController::RegisterVFXPool() {
  if (vfxPoolItemSo && VFXPoolManager::instance) VFXPoolManager::instance->Register(vfxPoolItemSo);
}

// ---- skills

void BaseHeroController::LoadHeroSkillStat() {
  if (!HeroCollectionDB::instance || GlobalGameStateManager::Instantiated() || GlobalGameSetting::UsesLocalConfig())
    return;
  HeroSkillConfig& rows = *heroSkillConfig;
  int slot = 0;
  // The slots run from 0 for skill1 to 3 for the ultimate. A missing row leaves the configured
  // values alone, and the slot still advances, so the following skills keep their right numbers.
  for (SkillData* own : {&rows.skill1, &rows.skill2, &rows.skill3, &rows.ultimate})
    if (const SkillData* row = HeroCollectionDB::instance->GetSkillData(id, slot++, 1)) *own = *row;
}

void BaseHeroController::LoadHeroSkill() {
  // Ended while the old manager still exists, because it is replaced at the end of this method.
  if (skillManager) skillManager->EndAllCrazyModes();
  // Remembered on the first load only. Each load copies from this original, so changes that cards
  // made to an earlier copy do not pile up.
  if (!skillsWithoutCards) skillsWithoutCards = heroSkillConfig;
  heroSkillConfig = Clone(*skillsWithoutCards);
  HeroSkillConfig& rows = *heroSkillConfig;
  skill1->SetData(rows.skill1, *this);
  skill2->SetData(rows.skill2, *this);
  skill3->SetData(rows.skill3, *this);
  ultimateSkill->SetData(rows.ultimate, *this);
  normalAttackSkill.attackType = normalAttackType;
  // Reads the range after the stats are loaded and before the manager is built with the normal
  // attack.
  rows.normalAttack.rangeAttack = characterStasController->generalConfig.range;
  // The previous manager is destroyed here, so no pointer to it may be kept across a reload.
  skillManager = std::make_unique<HeroIngameSkillManager>(*this, GetListSkill(), normalAttackSkill);
}

void BaseHeroController::ApplyLevelUpAbilities() {
  for (const auto& ability : levelUpAbilities) ability->Apply(*this);
}

int BaseHeroController::GetUnlockedAbilityLevel(int heroLevel) const {
  int unlocked = 0;
  if (heroAbilityUnlockByLevelConfig)
    for (const auto& row : heroAbilityUnlockByLevelConfig->listHeroAbilityUnlockByLevel)
      if (row.minLevelHeroRequire <= heroLevel) unlocked = std::max(unlocked, row.level);
  return unlocked;
}

int BaseHeroController::AbilityLevel() const {
  const auto owned = HeroCollectionManager::Exists() ? HeroCollectionManager::Instance()->GetHeroData(id) : nullptr;
  // The level in the player's collection goes before the level in this battle, which serves when
  // the hero is not owned or there is no collection.
  return GetUnlockedAbilityLevel(owned ? owned->level : level);
}

// ---- gear

static GearList GearOf(int heroId) {
  return GearManager::Exists() ? GearManager::Instance()->GetGearByOwner(heroId) : GearList();
}

void BaseHeroController::LoadHeroGearData() {
  if (isNPC) return;
  CharacterStasConfig& stats = characterStasController->generalConfig;
  for (const auto& gear : GearOf(id)) {
    stats.hp += gear->CurrentHp();
    stats.dmg += gear->CurrentAtk();
    using enum GearMergeRarity;
    // Each merge rarity opens its own line and those below it: Epic gear gives the Common, Rare
    // and Epic buffs. The comparison relies on the enum running from lowest to highest. How much a
    // buff is worth follows from GearRarity, not from the line.
    const std::pair<GearMergeRarity, const GearBuff&> lines[] = {{Common, gear->commonBuff},
                                                                 {Rare, gear->rareBuff},
                                                                 {Epic, gear->epicBuff},
                                                                 {Legendary, gear->legendaryBuff},
                                                                 {Mythic, gear->mythicBuff}};
    for (const auto& [opensAt, buff] : lines)
      if (gear->mergeRarity >= opensAt) LoadBuffData(buff, gear->GearRarity());
  }
  // Gear has changed hp, so the maximum and the current health are set anew.
  FillHealth();
}

void BaseHeroController::LoadBuffData(const GearBuff& buff, GameRarity rarity) {
  CharacterStasController& controller = *characterStasController;
  CharacterStasConfig& stats = controller.generalConfig;
  float value = buff.GetBuffValue(rarity);
  // clang-format off
  switch (buff.typeGearBuff) {
    using enum TypeGearBuff;
    // Division shortens the interval: a buff of 0.25 turns 1 second into 0.8, and a second one
    // turns that into 0.64.
    case AttackSpeed:         stats.asp /= 1 + value; break;  // seconds between attacks
    case MovementSpeed:       controller.IncreaseMoveSpd(value); break;
    case CooldownReduce:      controller.cooldownReduce += value; break;
    case CritDamage:          stats.critDmg += value; break;
    case ExpCollectInBattle:  stats.expDrop += value; break;
    case Evasion:             stats.evasion += value; break;
    case BlockRate:           stats.blockRate += value; break;
    case CritChance:          stats.crit += value; break;
    case AttackDamagePoint:   stats.dmg += value; break;
    case HealthPoint:         stats.hp += value; break;
    case AttackDamagePercent: controller.BuffAtkDmgByBaseDmg(value); break;
    case HealthPercent:       controller.BuffHpByBaseHp(value); break;
    // These change no stat here.
    case SkillChance: case Skill: case None: break;
  }
  // clang-format on
}

void BaseHeroController::LoadHeroGearSetEffect() {
  // The flag is set on the first call even if no set is worn, so later calls add nothing and the
  // effect cannot be applied twice.
  if (isNPC || std::exchange(isGearEffectLoaded, true)) return;
  GearList worn = GearOf(id);
  if (worn.size() != piecesOfASet) return;
  int setId = worn[0]->gearSetId;
  // All four pieces must belong to the set of the first; a mix of two sets gives nothing.
  if (std::ranges::any_of(worn, [&](const auto& gear) { return gear->gearSetId != setId; })) return;
  const GearBuffModel* buff = CacheGameConfigs::Get().gearConfigs.EffectOfSet(setId);
  if (buff && GearSubEffectManager::Exists())
    GearSubEffectManager::Instance()->AddEffect(buff->skillSlug, this, buff->value);
}

// ---- start cards and relics

void BaseHeroController::LoadHeroUnlockCardData(GameLimitBreak limitBreak) {
  const GameCharacterConfig* character = isNPC ? nullptr : CacheGameConfigs::Get().FindCharacter(id);
  if (!character) return;
  std::vector<std::string> slugs;
  // The steps add up: a limit break between LB3 and LB5 brings the cards of LB1 and LB3.
  for (GameLimitBreak step : {GameLimitBreak::LB1, GameLimitBreak::LB3, GameLimitBreak::LB5})
    if (limitBreak >= step) slugs.push_back(character->GetLimitBreakSkillSlug(step));
  auto cards = RoguelikeRandomRule::GetCardData(slugs);
  Log("Card data: " + std::to_string(cards.size()));
  for (const auto& card : cards) ApplyCardDataToHero(card.Get());
}

void BaseHeroController::ApplyCardDataToHero(BaseCard* card) {
  if (!card || card->isConsumeableCard) return;
  if (card->CanApply(*this)) card->Apply(*this, false);
  if (card->subCardType == SubCardType::Ultimate) {
    if (!card->CanApply(*this)) return;
    HeroUtilSkillActionPanel::UnlockUltimate(id);
    StopVFXReady();
  }
  card->ApplyExtra();
  RoguelikeRandomRule::LoadHeroStartCard(*card);
}

void BaseHeroController::ApplyRelicStas() {
  const RelicRootData& relics = RelicDatabase::RootData();
  HeroStasController& stats = *GetHeroStasController();
  stats.IncreaseCritRate(relics.bonusCritRate);
  stats.IncreaseCritDmg(relics.bonusCritDmgRate);
  stats.IncreaseEvasion(relics.bonusEvasionRate);
  stats.IncreaseAtkDmg(relics.bonusAtkDmg);
  // Part of the range that cards multiply, or the first of them would take its place.
  if (heroCollectItem)
    heroCollectItem->SetData(stats.generalConfig.itemCollectRange * (1 + relics.bonusCollectExpRange));
  // The cast picks the overload that adds points. With a bonus of 50 it adds 50 health, while a
  // float would be taken as a rate and multiply the maximum by 51.
  IncreaseMaxHP(int(relics.bonusMaxHp), false);
}

}  // namespace Varnholt
