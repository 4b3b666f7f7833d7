#pragma once
#include "engine/data/curve.h"
#include "engine/routines/routine.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class AlphaGroup;
class Button;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class LuckyWheelRewardConfig;
class LuckyWheelRewardUI;
class ShowRewardLuckyWheel;
struct LuckyWheelReward;

/// The wheel that is spun between two stages, while the game stands. Each showing pays once; then the next stage opens.
class BattleLuckyWheelUI : public Component {
public:
  void Show();
  void Spin();
  /// Shows at once what the spin leads to.
  void Skip();
  /// Spins again, for a video.
  void Reroll();
  /// Takes what the wheel has stopped at, or is about to.
  void Claim();
  /// Of a segment, in degrees.
  float GetArcAngle() const;

  void OnWake() override;
  void OnDisable() override;

private:
  void BuildWheel();
  void DrawSkill();
  Ref<BaseCard> CardFor(const LuckyWheelReward& reward) const;
  int ChooseWinner() const;
  void OnVideoEnd(bool isWatched);

  Routine IESpin(float angle);
  Routine IEShowSkip();
  Routine IEClaim();
  Routine IEReturnPointer();
  void TurnWheel(float degrees);
  void MovePointer();
  void SetPointer(float degrees);
  void OnDoneSpin();

  void Close();
  void HandleReward();
  void PayCurrency(const LuckyWheelReward& reward) const;
  static void HealWeakest(float share, const Ref<Node>& vfx);

  Ref<Node> wheel, arcContent, lineContent, arrowContent;
  Ref<LuckyWheelRewardConfig> config;
  Ref<LuckyWheelRewardUI> arcTemplate;
  Ref<Node> lineTemplate, arrowTemplate;  // between two segments, and at the rim
  Ref<Node> pointer;
  int spinRounds = 5;        // whole turns of each spin
  float timeSpin = 4;        // seconds
  Curve wheelAngleCurve;     // both from 0 to 1
  Curve pointerAngleCurve;   // degrees, by those that the wheel has turned since a segment was under the pointer
  float pointerSpeed = 300;  // degrees a second, on its way back
  Ref<Button> btnStart, btnClaim, btnReroll, btnSkip;
  Ref<Node> healVFX, shieldVFX;
  Ref<AlphaGroup> wheelContainer;
  Ref<ShowRewardLuckyWheel> showRewardLuckyWheel;
  Ref<Node> content;
  Ref<BaseCard> cardHp, cardHpTeam, cardShield;
  bool isShowResult = true;  // what was won is shown large
  FIELDS(BattleLuckyWheelUI, wheel, arcContent, lineContent, arrowContent, config, arcTemplate, lineTemplate,
         arrowTemplate, pointer, spinRounds, timeSpin, wheelAngleCurve, pointerAngleCurve, pointerSpeed, btnStart,
         btnClaim, btnReroll, btnSkip, healVFX, shieldVFX, wheelContainer, showRewardLuckyWheel, content, cardHp,
         cardHpTeam, cardShield, isShowResult)

  std::vector<Ref<LuckyWheelRewardUI>> rewardUis;
  Ref<BaseCard> _card;  // that the skill segment pays; none: it can't win
  int _rerollCount = 0, _claimIndex = 0;
  bool isSpinning = false, isAskingForVideo = false, isClaimed = false;
  float wheelAngle = 0, pointerAngle = 0;  // degrees
  RoutineHandle _pointerReturnCoroutine;
};

}  // namespace Varnholt
