/*
 * Ends a game inside the running testbed at a chosen moment, and leaves its files as they stood
 * then. A Killer hooks into file writes, web requests and the end of frames, and counts down
 * whenever the aimed kind of moment comes. At zero it copies the folders and stops further
 * requests, but the frame still plays to its end, where Killed unwinds the step. Bury then closes
 * the game and puts the copies in place, and the steps open it again.
 */
#include "tests/drivers/kill.h"

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/net/web_request.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

namespace {

constexpr double longestAim = 15;   // seconds after its step in which an aimed moment has to come
constexpr double afterthought = 2;  // the same for one that chance has chosen
constexpr auto slowestDisk = std::chrono::milliseconds(500);  // the game itself may be waiting for it

/// Ends whatever step is under way.
struct Killed {};

/// Counts moments, on the game's thread and on the one that saves.
class Killer {
public:
  Killer(Testbed& game, KillMoment aim, int number) : game(game), aim(aim), left(number) {
    if (!game.options.isAlone) throw Problem("only a game on a device of its own is killed");
    // The hooks go through `now`, so there can be only one. A throw here runs no destructor, and
    // the Killer already at work keeps its hooks.
    if (now) throw Problem("one kill at a time");
    now = this;
    Files::WatchWrites([](const std::string& path, bool isDone) { now->OnWrite(path, isDone); });
    WatchRequests([](const WebRequest& request) { return now->MayLeave(request); });
    game.afterFrame = [this] { OnFrameEnd(); };
  }

  ~Killer() {
    // Saves still under way call OnWrite, so they have to finish before the hooks and `now` are
    // gone.
    LetDiskCatchUp();
    game.afterFrame = nullptr;
    WatchRequests(nullptr);
    Files::WatchWrites(nullptr);
    now = nullptr;
  }

  // With number 3, `left` goes to 2, then 1, and the third moment makes it 0 and is the one of
  // death. The lock lets the two threads count one after the other, and holds back other moments
  // while the folders are copied. Once dead, nothing is counted or copied again.
  void Reach(KillMoment moment) {
    std::scoped_lock hold(lock);
    if (isDead || moment != aim || --left > 0) return;
    for (const std::string& folder : folders) CopyFolder(folder, folder + "-at-death");
    isDead = true;
  }

  /// False while it lives.
  bool Bury() {
    // The last saves may themselves bring the aimed moment, so they finish before isDead is asked.
    LetDiskCatchUp();
    if (!isDead) return false;
    game.WaitForAnswers();  // what had left the device still arrives
    game.CloseWithoutGoodbye();
    for (const std::string& folder : folders) {
      // The live folder goes in either case, so one without a copy, because it didn't exist at
      // death, is gone afterwards too.
      Files::Delete(folder);
      if (Files::Exists(folder + "-at-death")) std::filesystem::rename(folder + "-at-death", folder);
    }
    return true;
  }

private:
  /// A file may go meanwhile.
  static void CopyFolder(const std::string& from, const std::string& to) {
    std::error_code isGone;
    std::filesystem::create_directory(to, from, isGone);
    for (const Files::Entry& entry : Files::List(from))
      if (entry.isFolder)
        CopyFolder(from + "/" + entry.name, to + "/" + entry.name);
      else
        std::filesystem::copy_file(from + "/" + entry.name, to + "/" + entry.name, isGone);
  }

  /// Either saves in the background take until the end of their frame, or they are done before anything else happens:
  /// so the threads don't race, and the same moment is the same again.
  bool IsDiskSlow() const { return aim == KillMoment::AfterFrame || aim == KillMoment::InUpload; }

  void OnWrite(const std::string& path, bool isDone) {
    // The slash keeps apart names that merely begin alike: a file in `folder-at-death` is not one
    // in `folder`.
    if (std::ranges::none_of(folders, [&](const std::string& folder) { return path.starts_with(folder + "/"); }))
      return;
    const bool isInBackground = std::this_thread::get_id() != gameThread;
    // A save on the game's thread first lets those in the background finish, so the count doesn't
    // depend on which thread was faster.
    if (!isDone && !isInBackground && !IsDiskSlow()) Files::FinishBackground();
    if (!isDone && isInBackground && IsDiskSlow()) {
      std::unique_lock hold(lock);
      // Holds a background save before its file takes its name, until the frame has ended or the
      // game is dead. Waiting gives up the lock, so Reach and SetBetweenFrames can go on
      // meanwhile.
      frameEnds.wait_for(hold, slowestDisk, [&] { return isDead || isBetweenFrames; });
    }
    Reach(isDone ? KillMoment::AfterSave : KillMoment::InSave);
  }

  // The question about isDead stands between the two moments for a reason. Death before the upload
  // stops this very request; death in the upload comes after the question, so this one still
  // leaves and only later ones are stopped.
  bool MayLeave(const WebRequest& request) {
    if (!IsDiskSlow()) Files::FinishBackground();
    if (request.method != "GET") Reach(KillMoment::BeforeUpload);
    if (isDead) return false;
    if (request.method != "GET") Reach(KillMoment::InUpload);
    return true;
  }

  void OnFrameEnd() {
    // Counted before the held saves are let through, so that a copy made at the end of a frame
    // lacks them. Killed is thrown only here, not in the middle of a save or request.
    Reach(KillMoment::AfterFrame);
    LetDiskCatchUp();
    if (isDead) throw Killed();
  }

  void LetDiskCatchUp() {
    // Without this signal FinishBackground would wait for a save that OnWrite holds, until
    // slowestDisk has passed.
    SetBetweenFrames(true);
    Files::FinishBackground();
    SetBetweenFrames(false);
  }
  void SetBetweenFrames(bool is) {
    std::scoped_lock hold(lock);
    isBetweenFrames = is;
    frameEnds.notify_all();
  }

  static inline Killer* now = nullptr;
  Testbed& game;
  const KillMoment aim;
  const std::string folders[2] = {Files::Persistent(), Device::Folder()};
  const std::thread::id gameThread = std::this_thread::get_id();
  std::mutex lock;
  std::condition_variable frameEnds;
  int left;
  bool isBetweenFrames = false;
  std::atomic<bool> isDead = false;
};

}  // namespace

void Kill(Testbed& game) {
  if (!game.IsOpen()) throw Problem("the game is closed");
  Killer killer(game, KillMoment::AfterFrame, 1);
  // The count is 1, so this single call is already the death and no frame needs to be played.
  killer.Reach(KillMoment::AfterFrame);
  killer.Bury();
}

bool KillAt(Testbed& game, KillMoment moment, int number, const std::function<void()>& play) {
  Killer killer(game, moment, number);
  // Only Killed is caught. A Problem from the step passes on without Bury, and the Killer's
  // destructor still takes down the hooks.
  try {
    play();
  } catch (const Killed&) {
  }
  return killer.Bury();
}

// ---- steps

static const StepForm killStep("kill", "the game dies without any goodbye, and begins again",
                               [](Testbed& game, const Step&) { Kill(game), game.Open(); });

template <KillMoment moment>
static void KillAimed(Testbed& game, const Step& step) {
  if (!KillAt(game, moment, int(step.numbers[0]), [&] { game.Do(step.texts[0]), game.RunFor(longestAim); }))
    throw Problem("that moment did not come");
  game.Open();
}
static const StepForm killInSave("kill in save N of STEP",
                                 "while the Nth file is written, counted from that step's beginning",
                                 KillAimed<KillMoment::InSave>);
static const StepForm killAfterSave("kill after save N of STEP", "once it is written",
                                    KillAimed<KillMoment::AfterSave>);
static const StepForm killBeforeUpload("kill before upload N of STEP", "just before the Nth request that isn't a GET",
                                       KillAimed<KillMoment::BeforeUpload>);
static const StepForm killInUpload("kill in upload N of STEP", "the backend gets it, the game no answer",
                                   KillAimed<KillMoment::InUpload>);

static void KillAnywhere(Testbed& game, const Step& step) {
  // InUpload is the last kind, so this takes in all five; a kind added behind it would not be
  // chosen.
  const auto moment = KillMoment(game.Any(int(KillMoment::InUpload) + 1));
  const double most = moment == KillMoment::AfterFrame ? 300 : 8;
  // A chance of 0 gives 1, and 0.5 gives frame 17 of 300 or save 2 of 8.
  const int number = int(std::pow(most, game.Chance()));  // early ones more often
  Log("kill at moment " + std::to_string(number) + " of kind " + std::to_string(int(moment)));
  // If the chosen moment doesn't come in time, the game dies where it stands, so a death happens
  // either way.
  if (!KillAt(game, moment, number, [&] { game.Do(step.texts[0]), game.RunFor(afterthought); })) Kill(game);
  game.Open();
}
static const StepForm killAnywhere("kill anywhere in STEP",
                                   "at one of these or after any frame, by the seed; soon after the step at the latest",
                                   KillAnywhere);
