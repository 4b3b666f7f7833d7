#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Has the tutorial's overlay show each of its steps, and the story each of its parts.
class TutorialBench : public Component {
public:
  void Hand();
  void Feature();
  void PlainFeature();
  void Ultimate();
  void Panel();
  void Notice();
  void Guide();
  void Advice();
  void Story(int part);
  void Ending();

private:
  /// Writes down what was called back, in its order.
  void Tell(const std::string& what);

  Ref<Button> target;
  Ref<Label> story;
  FIELDS(TutorialBench, target, story)
  METHODS(TutorialBench, Hand, Feature, PlainFeature, Ultimate, Panel, Notice, Guide, Advice, Story, Ending, Tell)
};

}  // namespace Varnholt
