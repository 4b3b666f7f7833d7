#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class DropDown;
}

namespace Server {

/// For developers: buttons that do to the player what an operator could. They work in the game that runs the backend.
class OperatorDesk : public Engine::Component {
public:
  void GiveGems();
  void RaiseFirstHero();
  void ShowMessage();
  void ReloadRemoteValues();
  void LetTokensRunOut();
  void PlayElsewhere();
  void ForceToQuit();

  void OnStart() override;

private:
  Engine::Ref<Engine::DropDown> mood;
  FIELDS(OperatorDesk, mood)
  METHODS(OperatorDesk, GiveGems, RaiseFirstHero, ShowMessage, ReloadRemoteValues, LetTokensRunOut, PlayElsewhere,
          ForceToQuit)
};

}  // namespace Server
