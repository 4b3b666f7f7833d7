/*
 * Keeps a developer's choices about services, network, phone owner and remote values in a JSON
 * file, and applies them to the running game. Each control of the window goes through Choose,
 * which reads the file, changes one thing, writes it back and applies the whole. At the start,
 * StandIns applies what the file holds. The window also sets the tutorial back or skips it, which
 * does not touch the file.
 */
#include "game/devtools/stand_ins.h"

#include "engine/assets/asset.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/input/keys.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"
#include "engine/ui/controls/drop_down.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/home/tut_in_home_manager.h"
#include "game/startup/authentication_manager.h"

namespace Varnholt {

namespace {

// The initial values describe an ordinary phone, with a network and nothing pretended. They are
// what Chosen falls back on.
struct Choices {
  Map<std::string, ServiceMood> moods;  // by the names of the services
  bool hasNetwork = true;
  std::string owner;
  bool isMaintenance = false, isAppOld = false, mayChooseHero = false;
  FIELDS(Choices, moods, hasNetwork, owner, isMaintenance, isAppOld, mayChooseHero)
};

std::string Path() { return Device::Folder() + "/stand_ins.json"; }

// A missing file reads as an empty object. One that cannot be parsed is logged and gives the
// defaults, and the next choice overwrites it.
Choices Chosen() try { return FromJson<Choices>(Files::Read(Path()).value_or("{}")); } catch (const DataError& error) {
  LogWarning(Path() + ": " + error.what());
  return {};
}

void Apply(const Choices& choices) {
  // Goes through all services, also those without an entry, so that none keeps a mood from before.
  for (Service* service : AllServices()) service->mood = choices.moods.Get(service->Name(), ServiceMood::Works);
  Device::SetReachability(choices.hasNetwork ? std::nullopt : std::optional(Device::Reachability::None));
  SetPhoneOwner(choices.owner);
  // The assignment empties the map and yields a reference to it. A switch turned off since the
  // last call thus leaves no value behind.
  Map<std::string, std::string>& values = RemoteValues::Get().pretended = {};
  if (choices.isMaintenance) values["maintainance"] = "true";
  if (choices.isAppOld) values["minVersion"] = "999.0";
  if (choices.mayChooseHero) values["isCanChoseHeroOnstart"] = "true";
}

void Choose(const std::function<void(Choices&)>& change) {
  // Read afresh each time, so a control changes its own choice and keeps those made by the others.
  Choices choices = Chosen();
  change(choices);
  Files::Write(Path(), ToJson(choices));
  Apply(choices);
}

Task<> SignOutWhenBackendKnows() {
  // Signing out waits for the uploads, so that what was saved just before can still reach the
  // backend.
  co_await Qov::QovApp::Instance().FinishUploads();
  AuthenticationManager::Instance()->LogoutSameAccount();
}

}  // namespace

void StandIns::OnWake() {
  // Where shortcuts are not answered, the file has no effect at the start, even if it is there.
  if (Keyboard::AnswersShortcuts()) Apply(Chosen());
}

void StandInsDoor::OpenStandIns() { Copy(GetAsset<Node>("devtools/stand_ins_window")); }

void StandInsWindow::OnStart() {
  ListServices();
  const Choices chosen = Chosen();
  // The member pointer lets one lambda serve every bool. The handler copies it, since it runs long
  // after OnStart has returned.
  auto tie = [&](Toggle& toggle, bool Choices::* choice) {
    // Set silently, and before the listener is added, so that opening the window does not write
    // the file.
    toggle.SetOnSilently(chosen.*choice);
    toggle.changed.Add(this, [choice](bool isOn) { Choose([=](Choices& choices) { choices.*choice = isOn; }); });
  };
  tie(*network, &Choices::hasNetwork);
  tie(*maintenance, &Choices::isMaintenance);
  tie(*oldApp, &Choices::isAppOld);
  tie(*heroChoice, &Choices::mayChooseHero);

  const std::vector<std::string>& names = owner->Options();
  // A stored owner who is not among the options leaves the drop-down as it is.
  if (auto name = std::ranges::find(names, chosen.owner); name != names.end())
    owner->SetValue(int(name - names.begin()));
  owner->changed.Add(this, [this](int option) {
    // Option 0 is stored as an empty name, whatever its text; the others are stored by their text,
    // so renaming an option loses the choice.
    Choose([&](Choices& choices) { choices.owner = option ? owner->Options()[size_t(option)] : ""; });
  });
}

void StandInsWindow::ListServices() {
  for (Service* service : AllServices()) {
    Node* row = Copy(serviceRow, services.Get());
    row->GetInChildren<Label>()->SetText(service->Name());
    DropDown* mood = row->GetInChildren<DropDown>();
    mood->node->name = "mood of " + service->Name();
    // The option's index is cast to the mood and back, so the options in the row must stand in the
    // order of ServiceMood.
    mood->SetValue(int(service->mood));
    mood->changed.Add(this, [service](int option) {
      Choose([=](Choices& choices) { choices.moods[service->Name()] = ServiceMood(option); });
    });
  }
}

void StandInsWindow::BeginTutorialAnew() {
  // Without a sign-in nothing is reset.
  if (!Qov::QovApp::Instance().isLoggedIn) return;
  // Team and step are reset before the sign-out begins, because its wait is meant to cover these
  // changes.
  ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData({});
  TutInHomeManager::SetFtueStepBattle(0);
  SignOutWhenBackendKnows();
}

void StandInsWindow::SkipTutorial() { TutInHomeManager::SetFtueStepBattle(GlobalData::finishedTutorial, true); }

}  // namespace Varnholt
