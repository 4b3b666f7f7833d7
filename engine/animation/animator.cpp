/*
 * Steps a state machine for each enabled animator: ThinkAll calls Think, Follow looks for an open
 * way, and Enter starts the clip of the next state on the playback. The values of the parameters
 * lie in a plain list in the controller's order, so conditions read them by number. Restart fills
 * that list and enters the first state; Set, PlayState, OnEnable and Think call it while hasState
 * is false. Figures follow the playback directly, whereas fields are written through ShowFields.
 */
#include "engine/animation/animator.h"

#include "engine/animation/clip_event.h"
#include "engine/figures/figure.h"

namespace Engine {

// Never destroyed, so an animator that goes at program exit can still take itself off the list.
static std::vector<Animator*>& ActiveOnes() {
  static auto& list = *new std::vector<Animator*>;
  return list;
}

// ---- parameters

const Map<std::string, AnimationParameter>& Animator::Parameters() const {
  static const Map<std::string, AnimationParameter> none;
  return controller ? controller->parameters : none;
}

// Counts along with the map, as the place of a parameter there is its place in values. With
// Running, AttackIndex and Attack, setting Attack writes values[2]. A name of another kind is
// passed over, so SetInt leaves a Float alone.
void Animator::Set(int id, AnimationParameter::Kind kind, float value) {
  if (!hasState) Restart();
  size_t number = 0;
  for (auto& [name, parameter] : Parameters()) {
    if (parameter.kind == kind && AnimationId(name) == id) values[number] = value;
    ++number;
  }
}

void Animator::ResetTriggers() {
  if (!hasState) return;
  size_t number = 0;
  for (auto& [name, parameter] : Parameters()) {
    if (parameter.kind == AnimationParameter::Kind::Trigger) values[number] = 0;
    ++number;
  }
}

float Animator::Get(std::string_view name) const {
  size_t number = 0;
  for (auto& [known, parameter] : Parameters()) {
    if (known == name) return hasState ? values[number] : parameter.value;
    ++number;
  }
  return 0;
}

// ---- states

static const ClipSet* ClipsOf(const Figure& figure) { return figure.Model() ? figure.Model()->clips.Get() : nullptr; }

/// A controller without clips of its own is there for the figures.
void Animator::LeadFigures() {
  for (const Ref<Figure>& figure : std::exchange(figures, {}))
    if (figure) figure->Follow(nullptr);
  if (!controller || controller->clips) return;
  for (Figure* figure : node->GetAllInChildren<Figure>(true)) {
    // The first figure found decides the clip set; later ones join only when they share that very
    // set.
    if (!figures.empty() && (!ClipsOf(*figure) || ClipsOf(*figure) != ClipsOf(*figures[0]))) continue;
    figure->Follow(&playback);
    figures.push_back(figure);
  }
}

void Animator::Restart() {
  // Figures come first, because Enter looks for the clip in the set of the first one.
  LeadFigures();
  values.clear();
  for (auto& [name, parameter] : Parameters()) values.push_back(parameter.value);
  hasState = controller && !controller->states.IsEmpty();
  if (hasState) Enter(0, 0, 0);
}

void Animator::Enter(size_t number, float progress, float fade) {
  state = number;
  auto& [name, next] = controller->states.At(number);
  const Clip* clip = FindClip(next.clip.empty() ? name : next.clip);
  playback.SetSpeed(speed * next.speed);
  if (!clip) return playback.Stop();
  // Progress becomes seconds: 0.5 of a clip of 0.6 seconds starts it at 0.3.
  playback.Play(*clip, fade, clip->length * progress);
  playback.TellMoves(!clip->fields.IsEmpty());
}

void Animator::PlayState(int id, float progress) {
  if (!hasState) Restart();
  if (!hasState) return;
  for (size_t i = 0; i < controller->states.Size(); ++i)
    if (AnimationId(controller->states.At(i).first) == id) {
      Enter(i, progress, 0);
      if (IsActive()) ShowFields();
      return;
    }
}

const std::string& Animator::StateName() const {
  static const std::string none;
  return hasState ? controller->states.At(state).first : none;
}
int Animator::StateId() const { return hasState ? AnimationId(StateName()) : 0; }

bool Animator::Holds(const AnimationCondition& condition) const {
  using Test = AnimationCondition::Term::Test;
  for (const AnimationCondition::Term& term : condition.terms) {
    // An After term has no parameter and keeps the number -1, so it must not index values.
    float value = term.test == Test::After ? Progress() : values[size_t(term.number)];
    bool holds = term.test == Test::After      ? value >= term.value
                 : term.test == Test::IsSet    ? value != 0
                 : term.test == Test::IsNotSet ? value == 0
                 : term.test == Test::Equal    ? value == term.value
                 : term.test == Test::NotEqual ? value != term.value
                 : term.test == Test::Greater  ? value > term.value
                                               : value < term.value;
    if (!holds) return false;
  }
  return true;
}

/// True when there were any.
bool Animator::UseTriggers(const AnimationCondition& condition) {
  bool found = false;
  for (const AnimationCondition::Term& term : condition.terms) {
    if (term.number < 0) continue;
    auto& [name, parameter] = controller->parameters.At(size_t(term.number));
    if (parameter.kind != AnimationParameter::Kind::Trigger) continue;
    // Each trigger the condition names is spent, under "not" as well.
    values[size_t(term.number)] = 0;
    found = true;
  }
  return found;
}

bool Animator::Follow(const Ways& ways, bool fromAnywhere) {
  for (auto& [name, condition] : ways) {
    if (!Holds(condition)) continue;
    bool toItself = fromAnywhere && name == StateName();
    // UseTriggers stands first so that it also runs for ways to other states. Without the skip, a
    // way in `any` whose condition stays true would enter its own state anew at every call and
    // hold it at its start.
    if (!UseTriggers(condition) && toItself) continue;  // only a trigger starts a state over
    for (size_t i = 0; i < controller->states.Size(); ++i)
      if (controller->states.At(i).first == name) Enter(i, 0, controller->states.At(i).second.fade);
    return true;
  }
  return false;
}

void Animator::Think() {
  if (!hasState) Restart();
  if (std::ranges::any_of(figures, [](const Ref<Figure>& figure) { return !figure; }))
    LeadFigures();  // another one took its place
  if (!hasState || speed == 0) return;
  // At most one way is taken per call, and the state's own are tried only when none in `any` was
  // taken.
  if (!Follow(controller->any, true)) Follow(controller->states.At(state).second.go, false);
}

void Animator::ThinkAll(float gameTime, float realTime) {
  std::vector<Animator*>& all = ActiveOnes();
  // The size is read anew each round, as the list may grow meanwhile. With a gameTime of 0 only
  // animators with inRealTime can think.
  for (size_t i = 0; i < all.size(); ++i)
    if ((all[i]->inRealTime ? realTime : gameTime) > 0) all[i]->Think();
}

// ---- clips

const ClipSet* Animator::ClipsInUse() const {
  if (controller && controller->clips) return controller->clips.Get();
  const Figure* shown = !figures.empty() && figures[0] ? figures[0].Get() : node->GetInChildren<Figure>(true);
  return shown ? ClipsOf(*shown) : nullptr;
}

const Clip* Animator::FindClip(std::string_view name) const {
  const ClipSet* set = ClipsInUse();
  return set ? set->Find(name) : nullptr;
}

float Animator::ClipLength(std::string_view name) const {
  const ClipSet* set = ClipsInUse();
  return set ? set->Length(name) : 0;
}

std::vector<const Clip*> Animator::Clips() const {
  std::vector<const Clip*> all;
  if (const ClipSet* set = ClipsInUse())
    for (auto& [name, clip] : set->clips) all.push_back(&clip);
  return all;
}

void Animator::ShowFields() {
  if (playback.Current()) bound.Show(*node, playback.Now());
}

void Animator::OnClipEvent(const std::string& operation) { TellClipEvent(*node, operation); }

void Animator::SetSpeed(float factor) {
  speed = factor;
  // Both factors multiply: 2 here and 1.2 in the state play at 2.4.
  if (hasState) playback.SetSpeed(speed * controller->states.At(state).second.speed);
}

void Animator::SetController(const Ref<AnimationController>& other) {
  controller = other;
  Restart();
}

// ---- its life

void Animator::OnWake() { playback.SetRealTime(inRealTime); }

void Animator::OnEnable() {
  // A parameter set while disabled has already restarted the machine, and a kept state is still
  // there; neither may be thrown away here.
  if (!hasState) Restart();
  playback.SetOn(true);
  ActiveOnes().push_back(this);
}

void Animator::OnDisable() {
  playback.SetOn(false);
  std::erase(ActiveOnes(), this);
  if (!keepState) hasState = false;  // whoever sets a parameter from now on means the next life
}

Animator::~Animator() {
  // The figures were given the address of this playback, so they have to let go before it is
  // destroyed.
  for (const Ref<Figure>& figure : figures)
    if (figure) figure->Follow(nullptr);
}

}  // namespace Engine
