/// Short fights with the game's own templates, one after the other as a player has them, in which a seed decides
/// everything: the squad, the waves, the length of frames, the steering, and what befalls whom.
#pragma once
#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/scenes/node.h"
#include "game/data/heroes/hero_data.h"
#include "tests/engine/data_folder.h"

namespace Varnholt {

class BaseCard;
class BaseCharacterController;
class BaseHeroController;
class GearSubEffect;
struct MonsterPack;

class RandomFights : DataFolder, LogListener {
public:
  /// The game begins anew. Sounds take as long to unpack as the fight takes to play.
  explicit RandomFights(bool withSound = false);
  ~RandomFights() override;
  /// From now on they come among the monsters.
  void BringBosses();

  struct Outcome {
    std::vector<std::string> faults;
    uint32_t digest = 0;  // of everybody's place and health in every frame
  };
  /// What came before has its part in it: the same seeds in the same order give the same fights.
  Outcome Play(int seed);

  /// Runs when chance has had its way, before anybody is examined.
  std::function<void()> meddle;
  /// How often each thing has happened so far.
  Map<std::string, int> seen;

private:
  using Unit = BaseCharacterController;

  void Bring(std::span<const char* const> more);
  MonsterPack AnyPack(int mostMonsters, float arc);
  void Seed(int seed);
  void ChooseSides();
  bool Open();
  bool Struggle();
  void CheckThatAllMove();
  void CheckThatAllGoesBack();
  void CheckNextLives();

  void Happen();
  void Steer(Vec2 axes);
  void PlayCard();
  void UseSomeMove(BaseHeroController& hero);
  void NoteNewCards();
  void Afflict(Unit& unit);
  void Strike(Unit& unit);
  void ReviveSomebody();
  void ChangeSquad();
  void DressSquad();
  void UndressSquad();
  void AnswerOffer();

  void Frame();
  /// False when that many seconds of the player's time were not enough.
  bool RunUntil(float seconds, const std::function<bool()>& holds);
  void Hear(LogLevel level, std::string_view message) override;
  template <class List>
  auto& AnyOf(List&& list) {
    return std::data(list)[dice.Below(int(std::size(list)))];
  }

  RandomSource dice;  // its own: the rules draw the same, whatever it is asked
  std::vector<Ref<Node>> keptLoaded;
  std::vector<const char*> kinds;  // of monsters
  float frameTime = 0.1f;
  Outcome outcome;

  /// What a hero has gained for the rest of the battle, the first first.
  using Gain = std::function<void(BaseHeroController&)>;
  Map<Ref<BaseHeroController>, std::vector<Gain>> gains;
  size_t cardsNoted = 0;
  Map<Ref<BaseHeroController>, Ref<GearSubEffect>> sets;  // of gear, or none
};

/// Of the first hundred fights. The same in every run and in every type of build.
uint32_t DigestOfFights();

}  // namespace Varnholt
