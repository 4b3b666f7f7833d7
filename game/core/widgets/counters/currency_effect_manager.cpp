/*
 * Flies currency icons from one place on the screen to another and raises a counter as they land.
 * The AddCurrencyEff calls pack their arguments into one shared Flight; Fly() takes icons from the
 * pool and gives each a chain of tweens, and Land() hands the icon back, adds to the running
 * amount and calls back. ShowEff() works out those arguments from a list of winnings and the
 * wallet, and awaits each sprite before that flight starts. Idle icons wait in the pool, where a
 * component on each one removes the surplus after a while.
 */
#include "game/core/widgets/counters/currency_effect_manager.h"

#include "engine/graphics/window.h"
#include "engine/random/random.h"
#include "engine/scenes/scenes.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/widgets/counters/currency_text.h"
#include "game/core/widgets/counters/target_show_eff_fly_currentcy.h"
#include "game/data/game_resource.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

// Caps the icons of a gain in ShowEff(): a gain of 3 flies as 3 icons, one of 500 as 10 that carry
// 50 each.
constexpr int mostIcons = 10;
constexpr int lastFlyingCurrency = 99;  // stars, shards, scrolls and keys have no counter to fly to
constexpr float iconSize = 30, spread = 250;

/// What the icons of one gain share until the last has landed.
struct CurrencyEffectManager::Flight {
  Vec3 end;
  // The amount shown so far, what each landing adds to it, the number of icons, and the amount
  // that the last landing sets.
  int running, increment, count, target;
  Ref<Label> text;
  Done onCompleted;
  PerCoin onCompletedPerCoin;
  bool completesFirst;  // before the last icon's own callback
  int landed = 0;
};

void CurrencyEffectManager::OnStart() {
  activeSceneChanged.Add(this, [this](const std::string&) { HideFlights(); });
}

// Switches off only the image. The node stays active and its tweens run on, so Land() is still
// reached and the callbacks with it.
void CurrencyEffectManager::HideFlights() {
  for (const CurrencyIconPoolMember* icon : parent->GetAllInChildren<CurrencyIconPoolMember>())
    icon->Get<ImageView>()->SetEnabled(false);
}

void CurrencyEffectManager::AddCurrencyEff(Vec3 startPos, Vec3 endPos, int currentAmount, int amount,
                                           const Ref<Sprite>& sprite, float size, float spread,
                                           const Ref<Label>& uiText, Done onCompleted, PerCoin onCompletedPerCoin) {
  // Each icon is worth one: from 100 with a gain of 3 the landings show 101, 102 and 103.
  Fly(startPos, sprite, size, spread,
      std::make_shared<Flight>(Flight{endPos, currentAmount, 1, amount, currentAmount + amount, uiText,
                                      std::move(onCompleted), std::move(onCompletedPerCoin), true}));
}

void CurrencyEffectManager::AddCurrencyEffCoin(Vec3 startPos, Vec3 endPos, int currentAmount, int amount,
                                               const Ref<Sprite>& sprite, float size, float spread,
                                               const Ref<Label>& uiText, Done onCompleted, PerCoin onCompletedPerStar) {
  AddCurrencyEff(startPos, endPos, currentAmount, amount, sprite, size, spread, uiText, std::move(onCompleted),
                 std::move(onCompletedPerStar));
}

void CurrencyEffectManager::AddCurrencyEffTextMesh(Vec3 startPos, Vec3 endPos, int currentAmount, int amount,
                                                   const Ref<Sprite>& sprite, float size, float spread,
                                                   const Ref<Label>& uiText, int numEff, Done onCompleted,
                                                   PerCoin onCompletedPerCoin) {
  // Whole division leaves a remainder that the last landing makes up: a gain of 25 on 10 icons
  // counts by 2 up to 18, then jumps to 25. The check keeps a count of zero from being divided by.
  Fly(startPos, sprite, size, spread,
      std::make_shared<Flight>(Flight{endPos, currentAmount, numEff > 0 ? amount / numEff : 0, numEff,
                                      currentAmount + amount, uiText, std::move(onCompleted),
                                      std::move(onCompletedPerCoin), false}));
}

void CurrencyEffectManager::AddCurrencyEffCoinTextMesh(Vec3 startPos, Vec3 endPos, int currentAmount, int amount,
                                                       int numEff, const Ref<Sprite>& sprite, float size, float spread,
                                                       const Ref<Label>& uiText, Done onCompleted,
                                                       PerCoin onCompletedPerStar) {
  AddCurrencyEffTextMesh(startPos, endPos, currentAmount, amount, sprite, size, spread, uiText, numEff,
                         std::move(onCompleted), std::move(onCompletedPerStar));
}

void CurrencyEffectManager::Fly(Vec3 startPos, const Ref<Sprite>& sprite, float size, float spread,
                                const std::shared_ptr<Flight>& flight) {
  // Shows the amount before the gain right away, so that the landings have something to count up
  // from.
  if (flight->text) flight->text->SetText(std::to_string(flight->running));
  const Canvas* canvas = Canvas::Of(*parent);
  if (canvas) spread *= canvas->PixelsPerUnit();  // as wide on every screen
  for (int i = 0; i < flight->count; ++i) {
    Ref<Node> icon = _currencyIconPool.Spawn(animatedCurrencyPrefab, parent);
    Ref<ImageView> image = icon->Get<ImageView>();
    // A reused icon may come back with its image switched off by HideFlights() and its colour
    // faded by the last flight, so both are set anew.
    image->SetEnabled(true);
    image->SetSprite(sprite);
    image->SetColor({});
    image->Area().SetSize(Vec2(size));
    icon->SetPosition(startPos);
    icon->SetLocalScale(0.5f);

    // One random time serves both halves of this icon's way, so it finishes scattering as it
    // finishes growing, and arrives as it finishes shrinking. Different icons land at different
    // moments.
    float seconds = engineRandom.Float(minAnimDuration, maxAnimDuration);
    Vec3 scattered = startPos;
    for (int axis = 0; axis < 3; ++axis) scattered[axis] += engineRandom.Float(-spread, spread);
    // The shared pointer is captured by value, which keeps the Flight alive after Fly() has
    // returned.
    Tween::Move(icon, scattered, seconds).With(easeTypeTranslateStart).OnEnd([=, this] {
      Tween::Move(icon, flight->end, seconds).With(easeTypeTranslateToEnd).OnEnd([=, this] { Land(icon, *flight); });
    });
    Tween::Scale(icon, 1, seconds).With(easeTypeScaleUpStart).OnEnd([=, this] {
      Tween::Scale(icon, 0, seconds).With(easeTypeScaleToEnd);
      Tween::Fade(Ref<Graphic>(image), 0, seconds).With(easeTypeTransparentOut);
    });
  }
}

void CurrencyEffectManager::Land(const Ref<Node>& icon, Flight& flight) {
  // Read before the icon goes back to the pool: a callback below may start a new flight that takes
  // this icon and switches its image on again.
  const bool isSeen = icon->Get<ImageView>()->IsEnabled();
  _currencyIconPool.Despawn(icon);
  flight.running += flight.increment;
  // Counts landings rather than launches, because the random times let icons arrive in a different
  // order.
  bool isLast = ++flight.landed >= flight.count;
  if (isLast) flight.running = flight.target;
  if (isLast && flight.completesFirst) flight.onCompleted();
  if (flight.text) flight.text->SetText(std::to_string(flight.running));
  flight.onCompletedPerCoin(flight.running);
  // Icons hidden on their way still count and call back, but make no sound.
  if (SoundManager::instance && isSeen) SoundManager::instance->PlayCurrencyAwarded();
  if (isLast && !flight.completesFirst) flight.onCompleted();
}

bool CurrencyEffectManager::HasCounter(const GameResource& resource) {
  // Turning away amounts below 1 also means that ShowEff() sends at least one icon for what
  // passes.
  return resource.itemCategory == ItemCategory::Currency && resource.id <= lastFlyingCurrency && resource.amount > 0;
}

// Prefers a counter of exactly this currency. The fallback target is taken whatever the currency
// is, and the result is null if neither exists.
static Ref<Label> CounterOf(CurrencyType type) {
  for (CurrencyText* text : FindAll<CurrencyText>())
    if (text->type == type) return text->text;
  auto* target = Find<TargetShowEffFlyCurrentcy>();
  if (!target) target = Find<TargetShowEffFlyCurrentcy>(true);
  return target ? target->text : nullptr;
}

// The list and the callback are taken by value because the coroutine still uses them after its
// waits, when the caller's own may be gone.
Task<> CurrencyEffectManager::ShowEff(std::vector<GameResource> listResources, Vec3 startPos, Done onCompleted) {
  for (const GameResource& resource : listResources) {
    if (!HasCounter(resource)) continue;
    auto type = CurrencyType(resource.id);
    int wallet = CurrencyManager::Instance()->GetCurrencyAmount(type);
    Ref<Label> label = CounterOf(type);
    if (!label) {
      LogError("nothing on this screen can take what was won");
      // A caller that waits for one completion per currency gets it here too.
      onCompleted();
      continue;
    }
    Vec3 end = label->node->Position();
    Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(resource);
    // The manager may have been destroyed during the wait, and its members are used from here on.
    if (!IsAlive()) co_return;
    // Reads the wallet afresh when the last icon lands, so a change during the flight is not lost.
    // The event also lets a CurrencyText replace the plain digits of Land() with its own format.
    auto landed = [this, type, onCompleted] {
      onCompleted();
      EventDispatcher::PostEvent(EventID::UpdateCurrencyText, this,
                                 CurrencyTextMsg{type, CurrencyManager::Instance()->GetCurrencyAmount(type)});
    };
    // A wallet of 120 after a gain of 20 starts the counter at 100 and sends 10 icons worth 2
    // each.
    AddCurrencyEffTextMesh(startPos, end, wallet - resource.amount, resource.amount, icon, iconSize, spread, label,
                           std::min(resource.amount, mostIcons), {this, landed});
  }
}

Task<> CurrencyEffectManager::ShowEff(std::vector<GameResource> listResources, Ref<Rectangle> startPos,
                                      Done onCompleted) {
  // The position is read at the call, so later moves of the rectangle do not matter.
  return ShowEff(std::move(listResources), startPos->node->Position(), std::move(onCompleted));
}

Task<> CurrencyEffectManager::ShowLuckyWheelResource(CurrencyType type) {
  Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(type));
  if (!IsAlive()) co_return;
  Vec2 screen = Window::Size();
  // With no label and no callbacks the amounts serve only to send ten icons.
  AddCurrencyEff({screen.x / 2, screen.y / 2, 0}, {screen.x / 2, screen.y, 0}, 10, 10, icon, 50, 150);
}

// ---- icons

Node* CurrencyEffectManager::Pool::Spawn(const Ref<Node>& model, const Ref<Node>& parent) {
  Ref<Node> icon;
  // Entries whose node no longer exists are dropped until a live one turns up or the list is
  // empty.
  while (!icon && !_inactive.empty()) {
    icon = _inactive.back();
    _inactive.pop_back();
  }
  if (!icon) {
    icon = Copy(*model, parent.Get());
    icon->Add<CurrencyIconPoolMember>();
  }
  // Activating runs OnEnable() of the member, which calls off the removal that Despawn() set going
  // through OnDisable().
  icon->SetActive(true);
  icon->SetLocalScale(1);
  return icon.Get();
}

void CurrencyEffectManager::Pool::Despawn(const Ref<Node>& icon) {
  if (!icon) return;
  icon->SetActive(false);
  _inactive.push_back(icon);
}

void CurrencyEffectManager::Pool::DestroyMember(const Ref<Node>& icon) {
  // Each idle icon comes here when its own time is up. Of 13 idle ones the first three to ask are
  // destroyed, and the other ten stay.
  if (_inactive.size() <= _existCount) return;
  // Leaves the list first, so that Spawn() cannot hand out a node that is about to go.
  std::erase(_inactive, icon);
  Destroy(icon);
}

void CurrencyIconPoolMember::DestroyItself() {
  if (CurrencyEffectManager::Exists()) CurrencyEffectManager::Instance()->_currencyIconPool.DestroyMember(node);
}

}  // namespace Varnholt
