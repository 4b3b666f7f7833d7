#pragma once
#include "engine/events/callback.h"
#include "engine/tweens/ease.h"
#include "game/core/singleton.h"

namespace Engine {
class Label;
class Rectangle;
class Sprite;
}  // namespace Engine

namespace Varnholt {

enum class CurrencyType : int;
struct GameResource;

/// Lets what the player wins spring out of its place, scatter, and fly to the counter, which counts up as it lands.
/// Places are pixels of the screen.
class CurrencyEffectManager : public Singleton<CurrencyEffectManager> {
public:
  using Done = Callback<>;
  using PerCoin = Callback<int>;  // with the amount so far

  /// An icon for each one.
  void AddCurrencyEff(Vec3 startPos, Vec3 endPos, int currentAmount, int amount, const Ref<Sprite>& sprite, float size,
                      float spread, const Ref<Label>& uiText = nullptr, Done onCompleted = nullptr,
                      PerCoin onCompletedPerCoin = nullptr);
  void AddCurrencyEffCoin(Vec3 startPos, Vec3 endPos, int currentAmount, int amount, const Ref<Sprite>& sprite,
                          float size, float spread, const Ref<Label>& uiText = nullptr, Done onCompleted = nullptr,
                          PerCoin onCompletedPerStar = nullptr);
  /// `numEff` icons share the amount.
  void AddCurrencyEffTextMesh(Vec3 startPos, Vec3 endPos, int currentAmount, int amount, const Ref<Sprite>& sprite,
                              float size, float spread, const Ref<Label>& uiText, int numEff,
                              Done onCompleted = nullptr, PerCoin onCompletedPerCoin = nullptr);
  void AddCurrencyEffCoinTextMesh(Vec3 startPos, Vec3 endPos, int currentAmount, int amount, int numEff,
                                  const Ref<Sprite>& sprite, float size, float spread, const Ref<Label>& uiText,
                                  Done onCompleted = nullptr, PerCoin onCompletedPerStar = nullptr);

  /// Every currency of the list flies to its label, if it is one that has. The wallet holds the gain already.
  /// `onCompleted` comes once for each.
  Task<> ShowEff(std::vector<GameResource> listResources, Vec3 startPos, Done onCompleted = nullptr);
  Task<> ShowEff(std::vector<GameResource> listResources, Ref<Rectangle> startPos, Done onCompleted = nullptr);
  static bool HasCounter(const GameResource& resource);
  /// From the middle of the screen to the middle of its upper edge.
  Task<> ShowLuckyWheelResource(CurrencyType type);

  /// The counters have left the screen, and so do the icons on their way to them. Every callback still comes.
  void HideFlights();

  void OnStart() override;

  /// Icons that are not flying, ready for the next time.
  class Pool {
  public:
    static constexpr float ExistDuration = 10;  // seconds until those beyond `_existCount` go
    Node* Spawn(const Ref<Node>& model, const Ref<Node>& parent);
    void Despawn(const Ref<Node>& icon);
    void DestroyMember(const Ref<Node>& icon);
    size_t IdleCount() const { return _inactive.size(); }

  private:
    std::vector<Ref<Node>> _inactive;
    size_t _existCount = 10;
  };
  const Pool& Icons() const { return _currencyIconPool; }

private:
  friend class CurrencyIconPoolMember;
  struct Flight;
  void Fly(Vec3 startPos, const Ref<Sprite>& sprite, float size, float spread, const std::shared_ptr<Flight>& flight);
  void Land(const Ref<Node>& icon, Flight& flight);

  Ref<Node> parent, animatedCurrencyPrefab;
  float minAnimDuration = 0.35f, maxAnimDuration = 0.55f;  // seconds of each half of the way
  Ease easeTypeTranslateStart = Ease::OutCubic, easeTypeTranslateToEnd = Ease::InQuad,
       easeTypeScaleUpStart = Ease::OutBack, easeTypeScaleToEnd = Ease::InCubic, easeTypeTransparentOut = Ease::InExpo;
  FIELDS(CurrencyEffectManager, parent, animatedCurrencyPrefab, minAnimDuration, maxAnimDuration,
         easeTypeTranslateStart, easeTypeTranslateToEnd, easeTypeScaleUpStart, easeTypeScaleToEnd,
         easeTypeTransparentOut)

  Pool _currencyIconPool;
};

/// Sits on every pooled icon and sends it away when it has been idle for long.
class CurrencyIconPoolMember : public Component {
public:
  void OnEnable() override { CancelCalls("DestroyItself"); }
  void OnDisable() override { After("DestroyItself", CurrencyEffectManager::Pool::ExistDuration); }

private:
  void DestroyItself();
  FIELDS(CurrencyIconPoolMember)
  METHODS(CurrencyIconPoolMember, DestroyItself)
};

}  // namespace Varnholt
