/*
 * Breaks off the store and the backend at bad moments, by simulated power cuts, damaged files, a
 * full disk and SIGKILL, and checks what is there afterwards. The rule behind it is that whatever
 * was confirmed to a phone is kept, while the one step under way may be kept or lost. The tests of
 * copies follow them from being made at a start, through .before and .other, to Restore and the
 * command that a failed start prints. DataFolder gives each test files of its own, and most tests
 * start the backend again on what the last run left.
 */
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <filesystem>

#include "game/backend/backend_settings.h"
#include "tests/engine/power_cut.h"
#include "tests/server/program.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

/// The store alone, with the thread that does its work.
struct RunningStore {
  // The order of the members matters: the thread starts as soon as it is initialized and uses both
  // the store and the flag.
  Store store{Files::Persistent() + "/backend.db"};
  std::atomic<bool> isOver = false;
  std::thread thread{[this] {
    while (!isOver) store.DoWaiting(std::chrono::milliseconds(1));
  }};
  ~RunningStore() {
    // The thread has to end before the store is destroyed. It looks at the flag again after each
    // DoWaiting, which is given a millisecond to wait.
    isOver = true;
    thread.join();
  }
  int64_t Steps() {
    int64_t steps = 0;
    // There is only one player in these stores, so the maximum is that player's step.
    store.Do([&](Database& data) { steps = *data.Number("SELECT max(ftue_step) FROM players"); });
    return steps;
  }
};

}  // namespace

TEST_CASE("whatever was confirmed survives a power cut at any moment") {
  TestLoop loop;
  DataFolder folder;
  // Lives only for this statement, so the store is complete and closed before the first run that
  // may be cut off.
  RunningStore().store.Do([](Database& data) { data.Do("INSERT INTO players(local_id) VALUES('device')"); });
  // Lies in memory and not in the data folder, so a power cut takes nothing back that was noted
  // here.
  const int note = memfd_create("what the phone was told", 0);
  auto tell = [&](char step) { CHECK(::syscall(SYS_pwrite64, note, &step, 1, 0) == 1); };  // past the disk

  auto play = [&] {
    tell(0);
    RunningStore running;
    for (char step = 1; step <= 3; ++step) {
      running.store.Do([&](Database& data) { data.Do("UPDATE players SET ftue_step = ?", step); });
      tell(step);
    }
  };
  auto look = [&]() -> std::string {
    char told = 0;
    CHECK(pread(note, &told, 1, 0) == 1);
    const int64_t kept = RunningStore().Steps();
    // One step more than was told is fine, as the cut can fall between storing and telling: told 2
    // and kept 3 is right, told 2 and kept 1 means that a confirmed step was lost.
    return kept == told || kept == told + 1 ? "fine" : std::to_string(kept) + " instead of " + std::to_string(told);
  };
  const std::vector<std::string> found = LoadAfterPowerCuts(play, look);
  // Without enough cuts the loop below would prove little.
  CHECK(found.size() > 10);
  for (const std::string& one : found) CHECK(one == "fine");
  close(note);
}

TEST_CASE("going back to a copy can be broken off at any moment, and done with another copy then") {
  TestLoop loop;
  DataFolder folder;
  const std::string other = folder.around + "/other";
  // The last copy has one player and the other 500, so the count tells which of them was restored.
  for (const auto& [copy, players] : {std::pair(LastCopyOf(StoreIn(Files::Persistent())), 1), std::pair(other, 500)}) {
    Store store(copy);
    for (int i = 0; i < players; ++i) store.Data().Do("INSERT INTO players(local_id) VALUES(?)", i);
    store.Data().Run("PRAGMA journal_mode = DELETE");  // as daily copies have it
  }
  auto look = [&]() -> std::string {
    const std::string store = StoreIn(Files::Persistent());
    // The first Restore was cut off somewhere. Now another copy takes the place of the last one,
    // and a second Restore must bring that one, whatever the first left half done.
    std::filesystem::copy_file(other, LastCopyOf(store), std::filesystem::copy_options::overwrite_existing);
    Restore(Files::Persistent());
    return Database(store).Number("SELECT count(*) FROM players") == 500 ? "fine" : "another one";
  };
  for (const std::string& one : LoadAfterPowerCuts([] { Restore(Files::Persistent()); }, look)) CHECK(one == "fine");
}

TEST_CASE("a copy is made each day, also when the last one was made by a clock that ran ahead") {
  TestBackend test;
  const std::string copy = Files::Persistent() + "/backend/backend.db.copy";
  Phone(test.backend).SignIn("device 1");
  const auto now = std::filesystem::file_time_type::clock::now();
  // A copy two days old is due for replacement. One dated 400 days ahead would look fresh for more
  // than a year if its time were believed.
  for (const int days : {-2, 400}) {
    CAPTURE(days);
    Files::Write(copy, "old");
    std::filesystem::last_write_time(copy, now + std::chrono::days(days));
    // Started again so that the backend looks at the copy with its changed time.
    test.backend.Kill();
    REQUIRE(test.backend.Start());
    CHECK(ComesTrue([&] { return Files::Read(copy) != "old"; }));
  }

  test.backend.Kill();
  // The rest of a copy that was never finished. It must be gone as soon as the start is over, so
  // nothing waits for it here.
  Files::Write(copy + ".new", "broken off");
  REQUIRE(test.backend.Start());
  CHECK(!Files::Exists(copy + ".new"));
}

TEST_CASE("the last two copies are kept, and those of another store") {
  TestLoop loop;
  DataFolder folder;
  const std::string ours = Files::Persistent() + "/ours", other = Files::Persistent() + "/other";
  const std::string copy = ours + "/backend.db.copy", before = copy + ".before", foreign = copy + ".other";
  const auto dayAgo = std::filesystem::file_time_type::clock::now() - std::chrono::hours(25);
  // Makes a copy due and has the backend replace it: an existing one is dated back by 25 hours,
  // and the wait ends when a newer one is there. The new account gives the store something to
  // lose.
  auto makeCopy = [&](const std::string& folder) {
    const std::string copy = folder + "/backend.db.copy";
    if (Files::Exists(copy)) std::filesystem::last_write_time(copy, dayAgo);
    Backend backend{{folder, 0, 0, {"key of the game", "local token"}}};
    REQUIRE(backend.Start());
    Phone(backend, "device 1");
    backend.Kill();
    REQUIRE(backend.Start());  // with somebody by now whose loss would matter
    CHECK(ComesTrue([&] { return Files::Exists(copy) && std::filesystem::last_write_time(copy) > dayAgo; }));
  };
  makeCopy(other);
  makeCopy(ours);
  const std::string first = Files::Read(copy).value(), others = Files::Read(other + "/backend.db.copy").value();
  makeCopy(ours);
  // The second copy has pushed the first one to .before, unchanged.
  CHECK(Files::Read(copy) != first);
  CHECK(Files::Read(before) == first);

  // Now a copy of the other store lies where ours belongs. It is put aside as .other, and must not
  // push out our own earlier copy in .before.
  Files::Write(copy, others);
  makeCopy(ours);
  CHECK(Files::Read(copy) != others);
  CHECK(Files::Read(before) == first);
  CHECK(Files::Read(foreign) == others);

  const std::string second = Files::Read(copy).value();
  // The length stays the same and only the last 4096 bytes are spoilt, so the size alone gives
  // nothing away.
  Files::Write(copy, second.substr(0, second.size() - 4096) + std::string(4096, 'x'));
  makeCopy(ours);
  CHECK(Files::Read(before) == first);  // no damaged one takes the place of a whole one
}

TEST_CASE("without its store, or with a damaged one, the backend ends and says which command goes back to the copy") {
  TestLoop loop;
  DataFolder folder;
  const std::string store = Files::Persistent() + "/backend.db", said = Files::Persistent() + "/said";
  /// What a command of ./serve says; it fails with 1.
  auto run = [&](std::string command) {
    // Only the first word is replaced, by the path of the script and the redirection, which a
    // shell accepts in front of the arguments too.
    command.replace(0, command.find(' '),
                    std::filesystem::relative(Files::Package() + "/../serve").string() + " >" + said + " 2>&1");
    // A command that hangs is ended after a minute, and timeout then gives 124, which can't be
    // mistaken for the expected 1.
    const int end = std::system(("timeout 60 " + command).c_str());
    return std::pair(WEXITSTATUS(end), Files::Read(said).value());
  };
  Backend backend({Files::Persistent(), 0, 0, {"key of the game", "local token"}});
  backend.Start();
  const Value login = Phone(backend).SignIn("device 1");
  backend.Kill();
  backend.Start();  // there is somebody by now whose loss would matter
  CHECK(ComesTrue([&] { return Files::Exists(store + ".copy"); }));
  const std::string restore = "serve --restore --data '" + Files::Persistent() + "'";
  // The backend still runs on this folder, so going back to the copy must be refused.
  const auto [refused, why] = run(restore);
  CHECK(refused == 1);
  CHECK(why.find("end it first") != why.npos);
  CHECK(Phone(backend).SignIn("device 2").IsTable());  // nothing has happened to it
  backend.Kill();

  const auto ownerOf = [](const std::string& path) {
    struct stat info{};
    return ::stat(path.c_str(), &info) == 0 ? info.st_uid : 0;
  };
  constexpr uid_t nobody = 65534;
  // Succeeds only with the rights of an administrator. Then the folder belongs to another user,
  // and the restored store must belong to that user as well; otherwise the check of the owner is
  // left out.
  const bool isAdministrator = ::chown(Files::Persistent().c_str(), nobody, nobody) == 0;
  const std::string whole = Files::Read(store).value();
  // Four kinds of damage: no database at all, one cut in half, an empty file, and no file.
  const std::optional<std::string> damages[] = {std::string(5000, 'x'), whole.substr(0, whole.size() / 2), "", {}};
  for (int number = 1; const auto& damaged : damages) {
    Files::Delete(store);
    if (damaged) {
      Files::Write(store, *damaged);
    } else {  // and the last copy was broken off
      std::filesystem::rename(store + ".copy", store + ".copy.before");
      Files::Write(store + ".copy", "");
    }
    const auto [end, lines] = run("serve --port 0 --data '" + Files::Persistent() + "'");
    CAPTURE(lines);
    // It must end by itself with one line that names the store, not run on with a new, empty one.
    CHECK(end == 1);
    CHECK(std::ranges::count(lines, '\n') == 1);
    CHECK(lines.find(store) != lines.npos);

    const std::string words = "hours ago with: ";
    REQUIRE(lines.find(words) != lines.npos);
    // The command is taken from the message and run as it stands, so the advice itself is tested.
    const auto [restored, how] = run(lines.substr(lines.find(words) + words.size()));
    CAPTURE(how);
    CHECK(restored == 0);
    if (isAdministrator) CHECK(ownerOf(store) == nobody);  // as whom the backend runs there
    if (damaged) {
      // Each damaged store is kept under a name of its own: .damaged, then .damaged-2 and
      // .damaged-3. A missing one leaves nothing to put aside, so the number goes up only here.
      const std::string aside = store + ".damaged" + (number == 1 ? "" : "-" + std::to_string(number));
      CHECK(how.find(aside) != how.npos);
      CHECK(Files::Read(aside) == damaged);
      ++number;
    }
    backend.Start();
    // A new account might have got another number; the old one shows that the player came back
    // with the copy.
    CHECK(Phone(backend).SignIn("device 1")["Id"] == login["Id"]);
    backend.Kill();
  }
}

TEST_CASE("a backend that couldn't open its store can try again") {
  TestLoop loop;
  DataFolder folder;
  const std::string store = Files::Persistent() + "/backend.db";
  Backend backend({Files::Persistent(), 0, 0, {}});
  backend.Start();
  backend.Kill();
  const std::string whole = Files::Read(store).value();
  // Called just once, so what it found has to outlast the failed attempts to open.
  REQUIRE(backend.FindPorts());
  for (const std::string& damaged : {std::string(5000, 'x'), whole.substr(0, whole.size() / 2)}) {
    Files::Write(store, damaged);
    CHECK_THROWS(backend.Open());
  }
  Files::Write(store, whole);
  // The same object as before, so a failed Open must leave nothing behind that hinders the next.
  backend.Open();
  CHECK(backend.IsRunning());
}

TEST_CASE("a full disk is no fault: nobody gets in meanwhile, and whoever was in goes on afterwards") {
  struct : LogListener {
    void Hear(LogLevel, std::string_view line) override {
      begun += line.find("is full") != line.npos, over += line.find("has room again") != line.npos;
    }
    // Atomic because the lines may come from threads of the backend while the test reads the
    // counts.
    std::atomic<int> begun = 0, over = 0;
  } told;
  TestBackend test;
  Phone ada(test.backend, "device 1"), newcomer(test.backend);
  auto letGrow = [&](bool mayGrow) {
    test.backend.ActAs(0, [&](Call& call) {
      // SQLite doesn't go below the present size, so a limit of 1 means that the file can't grow
      // any more.
      mayGrow ? call.data.Run("PRAGMA max_page_count = 1000000") : call.data.Run("PRAGMA max_page_count = 1");
    });
  };
  letGrow(false);
  // Free room inside the file may still take a few accounts, so it goes on until one is refused.
  for (int number = 0; newcomer.status != 500 && number < 100; ++number)
    newcomer.SignIn("newcomer " + std::to_string(number));
  CHECK(newcomer.status == 500);
  for (int number = 0; number < 5; ++number) newcomer.SignIn("another " + std::to_string(number));
  // The further failures must not be reported again: one line when the disk fills up, and one when
  // there is room again.
  CHECK(told.begun == 1);
  letGrow(true);
  for (int number = 0; number < 5; ++number) CHECK(newcomer.SignIn("late " + std::to_string(number)).IsTable());
  CHECK(told.over == 1);
  CHECK(!ada.Profile().IsNull());
}

TEST_CASE("the backend can be killed at any moment") {
  TestLoop loop;
  DataFolder folder;
  RunningProgram program(Files::Persistent() + "/backend");
  const BackendSettings& known = BackendSettings::Get();
  struct Player {
    std::string id, accessToken;
    // The last number that was sent and the last that was confirmed; told never runs ahead of
    // asked.
    std::atomic<int64_t> asked = 0, told = 0;
  } players[] = {{"one"}, {"two"}, {"three"}, {"four"}};
  auto phoneOf = [&](const Player& player) {
    Phone phone(program.Address(), known.apiKey, known.localToken);
    phone.accessToken = player.accessToken;
    return phone;
  };
  for (Player& player : players) {
    Phone phone = phoneOf(player);
    // The program may still be starting, so signing in is tried again until it works.
    REQUIRE(ComesTrue([&] { return !phone.SignIn(player.id).IsNull(); }));
    player.accessToken = phone.accessToken;
  }
  auto syncUntilCutOff = [&](Player& player) {
    // told moves up only after a 200, since any other status returns before that step. asked moves
    // up before the request leaves, so nothing stored can be above it.
    for (Phone phone = phoneOf(player);; player.told = player.asked.load()) {
      phone.Post("api/v1/game/profile/sync/partial/adventure-logs", Value::Table{{"AdventureMedal", ++player.asked}});
      if (phone.status != 200) return;
    }
  };

  for (int kill = 1; kill <= 3; ++kill) {
    std::vector<std::future<void>> phones;
    std::map<Player*, int64_t> goals;
    for (Player& player : players) {
      // Each round needs more confirmed steps than the one before, 20, then 40, then 60, so the
      // kill comes at a different stage of the work.
      goals[&player] = player.told + 20 * kill;
      phones.push_back(std::async(std::launch::async, syncUntilCutOff, std::ref(player)));
    }
    CHECK(
        ComesTrue([&] { return std::ranges::all_of(goals, [](auto& one) { return one.first->told >= one.second; }); }));
    program.End(SIGKILL);
    // Destroying a future of std::async waits for its thread, so asked and told no longer change
    // when they are compared below.
    phones.clear();

    program.Start();
    for (Player& player : players) {
      Phone phone = phoneOf(player);
      Value profile;
      REQUIRE(ComesTrue([&] { return !(profile = phone.Profile()).IsNull(); }));
      // With 21 asked and 20 told, both 20 and 21 are right: the last request may have been stored
      // although its answer never came.
      CHECK(profile["AdventureMedal"].Integer() >= player.told.load());
      CHECK(profile["AdventureMedal"].Integer() <= player.asked.load());
    }
  }
}
