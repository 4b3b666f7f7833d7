/*
 * Refills the panel of held cards each time it is enabled: where the run stands, one column of
 * cards for each place of the squad, and a list of team cards. Enabling pauses the game and
 * disabling resumes it, so the two calls must stay paired. LoadHeroIcon is a coroutine that waits
 * for one icon after another, while the cards are laid out without waiting for it.
 */
#include "game/battle/offer/learned_skill_panel.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/popup_canvas.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/battle/offer/learned_skill_button.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/profile/user_profile.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/defence/ui_popup_defender_mode.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

void LearnedSkillPanel::OnWake() { closeBtn->clicked.Add(this, &LearnedSkillPanel::OnBtnCloseClick); }

void LearnedSkillPanel::OnEnable() {
  GameHelper::PauseGlobal(*this);
  const bool isRaid = BattleController::IsMode(BattleMode::Pvp);
  txtPvp->SetActive(isRaid);
  txtRound->node->SetActive(!isRaid);
  txtStage->node->SetActive(!isRaid);
  if (!isRaid) LoadInfo();
  LoadHeroIcon();

  const RoguelikeRandomRule* rule = RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance() : nullptr;
  // List and column share their index, so the skills at place 1 fill column 1. Without a rule an
  // empty list is passed on, which still clears what the last opening left.
  for (size_t place = 0; place < learnedSkillUIs.size(); ++place)
    ShowCards(rule ? rule->ListUnlockedHeroSkills()[place] : Cards{}, learnedSkillUIs[place].content);
  const Cards ofTeam = rule ? rule->ListCardNt() : Cards{};
  contentTransformNeutral->Parent()->SetActive(!ofTeam.empty());  // with its heading
  ShowCards(ofTeam, contentTransformNeutral);
}

void LearnedSkillPanel::OnDisable() { GameHelper::ResumeGlobal(*this); }

void LearnedSkillPanel::ShowCards(const Cards& cards, const Ref<Node>& parent) const {
  // The old tiles go first, since the panel is refilled at each opening and copies would pile up.
  for (Node* shown : parent->Children()) Destroy(shown);
  for (const Ref<BaseCard>& card : cards) Copy(learnedSkillButtonPrefab, parent.Get())->SetData(*card);
}

void LearnedSkillPanel::OnBtnCloseClick() {
  chooseSkillPopup->CloseLearnedPanel();
  // With a level-up panel still showing, the player returns to that one and the pause panel stays
  // away.
  if (!BattleUIManager::IsShowingLevelUpPanel()) PopupCanvas::instance->TogglePausePanel(true);
}

// ---- where the run stands

using Lines = std::pair<std::string, std::string>;

static Lines LinesOfDefence() {
  const auto* run = DefenderModeManager::Exists() ? DefenderModeManager::Instance()->State() : nullptr;
  // A run shows at least wave 1, even while shownStep is 0. Wave 0 appears only when there is no
  // run.
  const int wave = run ? std::max(run->shownStep, 1) : 0;
  return {Localized("LEARNED_GAMES", {UIPopupDefenderMode::CurrentStage(), UIPopupDefenderMode::CountStages()}),
          Localized("LEARNED_WAVE", {wave})};
}

static std::optional<Lines> FindLines(const VnUserProfile& profile) {
  switch (BattleController::instance->battleMode) {
    case BattleMode::Campaign: {
      const auto& stages = PVEDataManager::GetRPGLevelData(profile.currentRpgLevel).listRound;
      // Level and round count from 0: level 0 and round 4 of 10 stages read as chapter 1, stage 5
      // of 10.
      return Lines(Localized("CHAPTER", {profile.currentRpgLevel + 1}),
                   Localized("LEARNED_STAGE", {profile.currentRpgRound + 1, int(stages.size())}));
    }
    case BattleMode::Defender:
      return LinesOfDefence();
    case BattleMode::Tower:
      return Lines(Localized("MODE_Tower"), Localized("LEARNED_FLOOR", {profile.currentTowerBossLevel}));
    case BattleMode::FarmResources: {
      const bool isCoin = FarmModeManager::Exists() && FarmModeManager::Instance()->IsCoin();
      // The stored level is shown plus one, so 3 reads as stage 4. The tower floor above is shown
      // as it is stored.
      return Lines(Localized(isCoin ? "LEARNED_GOLD_RUSH" : "LEARNED_SOUL_RUSH"),
                   Localized("STAGE", {(isCoin ? profile.coinTowerLevel : profile.soulTowerLevel) + 1}));
    }
    default:
      return {};
  }
}

void LearnedSkillPanel::LoadInfo() {
  const VnUserProfile* profile = BattleController::Standing();
  // Both checks come before FindLines, which dereferences the profile and the controller. When it
  // finds no lines for the mode, the labels keep their text.
  if (const auto lines = profile && BattleController::instance ? FindLines(*profile) : std::nullopt) {
    txtRound->SetText(lines->first);
    txtStage->SetText(lines->second);
  }
}

Task<> LearnedSkillPanel::LoadHeroIcon() {
  const BattleController::Squad heroes = BattleController::ListHeroesNoNPC();
  for (size_t place = heroes.size(); place < learnedSkillUIs.size(); ++place) {
    const LearnedSkillUI& column = learnedSkillUIs[place];
    for (const Ref<Node>& part : {column.content, column.line, column.blank, column.avatar}) part->SetActive(false);
  }
  for (size_t place = 0; place < std::min(heroes.size(), learnedSkillUIs.size()); ++place) {
    const int id = heroes[place]->id;
    if (const GameCharacterConfig* hero = CacheGameConfigs::Get().FindCharacter(id))
      learnedSkillUIs[place].txtName->SetText(Localized(hero->slug));
    // Without the collection the name is still set and only the icon is left out.
    if (!HeroCollectionDB::instance) continue;
    const Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetCooldownIconHero(id);
    // The panel may have been destroyed during the wait, and its columns must not be touched after
    // that.
    if (!IsAlive()) co_return;
    learnedSkillUIs[place].icon->SetSprite(icon);
  }
}

}  // namespace Varnholt
