#pragma once
#include "game/economy/rewards/base_show_gacha_reward_panel.h"

namespace Engine {
class AudioClip;
class ClipPlayer;
class Figure;
class Graphic;
class Panel;
}  // namespace Engine

namespace Varnholt {

class ItemRewardBattle;
class ItemRewardShowUI;
class RarityColor;
enum class ChestOpenType : int;
struct ProcessRewardResult;

/// A chest strains, light in the colour of the rarity escapes, and a card flies out of it; then the next one. A tap
/// hurries it. Many cards are laid out together at last.
class ShowGachaRewardPanel : public BaseShowGachaRewardPanel {
public:
  static constexpr const char *OPEN_CHEST_ANIM = "Chest_Gacha_Open_SingleCard", *SHOW_REWARD_ANIM = "Show_Gacha_Reward";

  void Init() override;
  /// Drawn by the backend. Nothing is paid or granted yet.
  Task<ProcessRewardResult> ProcessGacha(ChestType chestType, int amount);
  /// Shows what the player has got.
  void OpenGacha(std::vector<GameResource> rs, ChestType chestType, const GameResource& price, bool isFirst,
                 bool initPrice);

  // For the reports. Those of a draw that opens say how the last click paid.
  static void LogChestShopClick(ChestType chestType, ChestOpenType openType);
  static void LogChestReopenClick(ChestType chestType, ChestOpenType openType);
  static void LogChestOpenSuccess(ChestType chestType, const GameResource& reward);
  static void LogChestOpenFailed(ChestType chestType, ChestOpenType openType);
  static bool WasFree();

  void OnDisable() override;

private:
  bool IsClosing() const override;
  bool IsMany() const { return rewards.size() > 1; }
  bool IsPrecious() const { return rarity >= GameRarity::Epic; }
  Routine IEShowReward();
  Routine Reveal(GameResource reward);
  Routine Pause(float seconds);
  void PutCardAway();
  void Fill(const GameResource& reward);
  void PlayChest(const char* clip, float from, float pace);
  void Land(bool isGear);
  Routine IEPlaySound(bool isMany);
  void StopSound();
  void SkipDraw();
  void OnDrawDone();
  Routine ShowNewHero();
  void OnClose();

  std::vector<Ref<Figure>> chestAnimation;  // one for each kind
  Ref<ClipPlayer> rewardAnimation;
  Ref<ItemRewardShowUI> itemRewardUI;
  Ref<RarityColor> rarityColor;
  Ref<Node> itemInfo;  // of gear
  Ref<Panel> imgRarityBackground;
  Ref<Label> rarityText, itemNameText;
  Ref<ItemRewardBattle> itemRewardBattle;
  Ref<Button> btnDrawX10Skip;
  Ref<Button> btnHurry;                                // all of the screen
  std::vector<Ref<Graphic>> lights;                    // in the colour of the rarity
  std::vector<Ref<Node>> escapingLight;                // from under the lid
  std::vector<Ref<Node>> vfxShowRewards, vfxPrecious;  // once a card has landed
  Ref<AudioClip> musicAudioClip;
  // Seconds: until the card flies, of which the light is seen; until it has landed; for the player to read it.
  float timeOpenChest = 1.1f, timeLight = 0.35f, timeShowReward2 = 0.3f, timeShowReward = 0.8f;
  float timeShowHeroUnlock = 0.6f, timePlayMusic = 2;
  float paceOfMany = 2.4f, paceOfPrecious = 1.2f;  // how much faster their chests open
  FIELDS(ShowGachaRewardPanel, chestAnimation, rewardAnimation, itemRewardUI, rarityColor, itemInfo,
         imgRarityBackground, rarityText, itemNameText, itemRewardBattle, btnDrawX10Skip, btnHurry, lights,
         escapingLight, vfxShowRewards, vfxPrecious, musicAudioClip, timeOpenChest, timeLight, timeShowReward2,
         timeShowReward, timeShowHeroUnlock, timePlayMusic, paceOfMany, paceOfPrecious)

  std::vector<GameResource> rewards;
  GameRarity rarity{};  // of the card on the screen
  int cardsShown = 0;
  bool isHurried = false;
  int _sfxChannel = -1;
  RoutineHandle revealing, sounding;
};

}  // namespace Varnholt
