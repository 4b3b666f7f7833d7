/*
 * Lets a Damager loose on the three places a player's data comes from: the files of the device,
 * the profile at the backend and the backend's answers. Files and profile are changed at once,
 * whereas answers are changed by a function left with the backend, which counts down as they pass.
 * The steps below add what the functions leave to their caller, such as a closed game and the
 * player who is meant. The losses of land and castle are not drawn by a seed but set by hand.
 */
#include "tests/drivers/damages.h"

#include "engine/codecs/codecs.h"
#include "engine/files/files.h"
#include "game/data/tables/building_configs.h"
#include "server/backend.h"
#include "server/players/profile.h"
#include "server/raids/islands.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

static bool IsJsonText(std::string_view text) try { return ParseJson(text), true; } catch (const DataError&) {
  return false;
}

// A zipped file is unpacked, harmed and packed again, so that the harm gets past the unzipping to
// whoever reads the content. What can't be unpacked is harmed as plain bytes.
static std::string DamagedFile(Damager& damager, const std::string& bytes) {
  if (bytes.starts_with("\x1f\x8b")) try {
      return Gzip(DamagedFile(damager, Gunzip(bytes)));
    } catch (const CodecError&) {  // damaged before
    }
  return IsJsonText(bytes) ? damager.To(bytes) : damager.Bytes(bytes);
}

void DamageFiles(const std::string& beginning, int seed) {
  // A write still under way could put the old content back over the damage.
  Files::FinishBackground();
  // One damager serves all the files, so what happens to the second depends on the first as well.
  Damager damager(seed);
  std::string others;
  bool isFound = false;
  for (const Files::Entry& file : Files::List(Files::Persistent())) {
    if (file.isFolder) continue;
    others += " " + file.name;
    if (!file.name.starts_with(beginning)) continue;
    const std::string path = Files::Persistent() + "/" + file.name;
    isFound = Files::Write(path, DamagedFile(damager, Files::Read(path).value()));
  }
  if (!isFound) throw Problem("no file's name begins with \"" + beginning + "\"; there are:" + others);
}

void DamageAccount(Server::Backend& backend, int64_t player, int seed, const std::string& member) {
  backend.ActAs(player, [&](Server::Call& call) {
    Server::Profile kept(call.data, call.player);
    // Goes through the type and back, so the profile is stored in a form that can be read. The
    // damager is new at each call: the same seed does the same to the same profile.
    kept.SetAll(Damager(seed).Readable(FromJson<VnUserProfile>(kept.ToJson()), member));
  });
}

void DamageAnswers(Server::Backend& backend, int count, int seed, const std::string& partOfPath) {
  // The function outlives this call, so it holds copies of the count, the path and the damager,
  // and `mutable` lets them change from one answer to the next.
  backend.SetTamperer([=, damager = Damager(seed)](const Server::Request& request, Server::Reply& reply) mutable {
    // Answers that don't fit pass unharmed and don't use up the count. An empty text is found in
    // every path.
    if (count == 0 || request.path.find(partOfPath) == std::string::npos || !IsJsonText(reply.body)) return;
    --count;
    reply.body = damager.To(reply.body);
  });
}

// ---- steps

static void DamageFilesStep(Testbed& game, const Step& step) {
  if (game.IsOpen()) throw Problem("the game would write over it; close it first");
  DamageFiles(step.texts[0], int(step.numbers[0]));
}

static int64_t LastPlayer(Testbed& game) {
  std::optional<int64_t> player;
  game.Backend().ActAs(0, [&](Server::Call& call) {
    // Whoever has the session with the highest number; without sessions there is no number, and
    // the step fails.
    player = call.data.Number("SELECT player FROM sessions ORDER BY number DESC LIMIT 1");
  });
  return player ? *player : throw Problem("nobody has signed in yet");
}

static void DamageAccountStep(Testbed& game, const Step& step) {
  DamageAccount(game.Backend(), LastPlayer(game), int(step.numbers[0]), step.texts.empty() ? "" : step.texts[0]);
}

// What Lose takes away. The castle is put off the island in all four cases; Ground stops at that.
enum class Loss { Land, Bridge, Ground, Castle };

/// In all copies of the closed game's profile.
template <Loss what>
static void Lose(Testbed& game, const Step&) {
  if (game.IsOpen()) throw Problem("the game would bring it back; close it first");
  game.Backend().ActAs(LastPlayer(game), [](Server::Call& call) {
    Server::Profile kept(call.data, call.player);
    // A copy: nothing is changed in the profile until Set puts the list back.
    std::vector<BuildingPlacementViewModel> buildings = kept.Get(&VnUserProfile::buildings);
    for (BuildingPlacementViewModel& one : buildings)
      if (one.buildingId == castleId) one.position = {-1, -1};
    if (what == Loss::Castle) std::erase_if(buildings, [](auto& one) { return one.buildingId == castleId; });
    kept.Set(&VnUserProfile::buildings, buildings);
    // Without modules there is nothing for bridges to join, so both lists are emptied.
    if (what == Loss::Land) kept.Set(&VnUserProfile::moduleDatas, {}), kept.Set(&VnUserProfile::bridgePositions, {});
    if (what == Loss::Bridge) kept.Set(&VnUserProfile::bridgePositions, {{90, 90}});
    Server::KeepBase(call);
  });
  // The device's own copies go too, or the game would still find the buildings and the land there.
  for (const Files::Entry& file : Files::List(Files::Persistent()))
    if (file.name.starts_with("profile")) Files::Delete(Files::Persistent() + "/" + file.name);
}

// The numbers come in the order of the form: first how many answers, then the seed.
static void DamageAnswersStep(Testbed& game, const Step& step) {
  DamageAnswers(game.Backend(), int(step.numbers[0]), int(step.numbers[1]), step.texts.empty() ? "" : step.texts[0]);
}

static const StepForm damageSteps[] = {
    {"damage file NAME seed N", "of the closed game, all that begin so: profile, preferences", DamageFilesStep},
    {"damage account seed N", "the backend's copy of the profile; it can still be read", DamageAccountStep},
    {"damage account MEMBER seed N", "only that member of it: Heroes, DailyRewardProfile", DamageAccountStep},
    {"land lost", "the game is closed, and nothing knows the island's modules and bridges any more", Lose<Loss::Land>},
    {"bridges lost", "the same, but there is one, far out at sea", Lose<Loss::Bridge>},
    {"castle lost", "the same, but only that one stands in the water", Lose<Loss::Ground>},
    {"castle forgotten", "the same, but there is no record of it at all", Lose<Loss::Castle>},
    {"damage N answers seed N", "the backend's next ones", DamageAnswersStep},
    {"damage N answers to PATH seed N", "only those with that in their path: profile/all", DamageAnswersStep},
};

}  // namespace Varnholt
