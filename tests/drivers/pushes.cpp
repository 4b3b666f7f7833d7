/*
 * Plays the part of a backend that speaks first: each step changes something there or has it send
 * a message, and the game runs until it has heard. Pushing binds a step to one of the small
 * functions, and Push wraps that call: it waits for the live connection, lets the function act,
 * then sends a marker packet and waits until the log mentions it. Both waits go by the wall clock
 * and end in a Problem after the same limit.
 */
#include "tests/drivers/pushes.h"

#include "game/backend/live/net_client.h"
#include "server/backend.h"
#include "server/players/profile.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

using Server::Backend;

namespace {

constexpr auto longestPush = std::chrono::seconds(30);  // however fast the frames run

// Frames may run much faster than the network, so each round sleeps 10 milliseconds and the limit
// counts real time. The condition is tested before the first frame, so one that already holds
// costs nothing.
void RunAtNetworkPace(Testbed& game, const std::function<bool()>& until, const char* otherwise) {
  for (const auto end = std::chrono::steady_clock::now() + longestPush; !until(); game.RunFrames()) {
    if (std::chrono::steady_clock::now() > end) throw Problem(otherwise);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
}

bool IsConnectedLive() {
  return Qov::NetClient::instance && Qov::NetClient::instance->Status() == Qov::SocketConnectionStatus::Connected;
}

}  // namespace

void Push(Testbed& game, const std::function<void(Backend& backend, int64_t player)>& send) {
  const int64_t player = SignedInPlayer();
  RunAtNetworkPace(game, IsConnectedLive, "the game has no live connection");
  // The listener has to exist before anything is sent, or the marker could pass unheard. The
  // marker goes last, behind whatever `send` has caused.
  LastPacket last;
  send(game.Backend(), player);
  game.Backend().Send(player, LastPacket::id, Value());
  RunAtNetworkPace(game, [&] { return last.hasCome.load(); }, "the game did not hear the push");
}

// ---- steps

namespace {

void PushGift(Backend& backend, int64_t player, const Step& step) {
  const auto type = Chosen<CurrencyType>(step.texts[0], "currency");
  backend.GiveResources(player, {{ItemCategory::Currency, int(type), int(step.numbers[0])}});
}

// Replaces the amount instead of adding to it: with 100 held, a push of 30 leaves 30. A currency
// not yet held gets an entry.
void PushWallet(Backend& backend, int64_t player, const Step& step) {
  const PlayerCurrencyViewModel held{{}, int(Chosen<CurrencyType>(step.texts[0], "currency")), int(step.numbers[0])};
  backend.ChangeProfile(player, [&](VnUserProfile& profile) { Server::FindOrAdd(profile.currencies, held) = held; });
}

// A hero already there changes in level alone; a new one joins as HeroCalled made it.
void PushHero(Backend& backend, int64_t player, const Step& step) {
  const PlayerHeroViewModel hero = HeroCalled(step.texts[0], {.level = int(step.numbers[0])});
  backend.ChangeProfile(player,
                        [&](VnUserProfile& profile) { Server::FindOrAdd(profile.heroes, hero).level = hero.level; });
}

// The gear is made within a call, then copied out and added by a change of the profile. Each run
// adds one more piece.
void PushGear(Backend& backend, int64_t player, const Step& step) {
  PlayerGearViewModel gear;
  backend.ActAs(player, [&](Server::Call& call) { gear = NewGearCalled(call, step.texts[0]); });
  backend.ChangeProfile(player, [&](VnUserProfile& profile) { profile.gears.push_back(gear); });
}

void PushMessage(Backend& backend, int64_t player, const Step& step) { backend.ShowMessage(player, step.texts[0]); }
void PushQuit(Backend& backend, int64_t player, const Step& step) { backend.ShowMessage(player, step.texts[0], true); }
void PushOtherDevice(Backend& backend, int64_t player, const Step&) { backend.TellOfAnotherDevice(player); }
void PushRemoteValues(Backend& backend, int64_t, const Step&) { backend.ReloadRemoteValues(); }

// The function is a template argument, so each instance is a plain function that fits a StepForm.
// The step is captured by reference, which is enough because Push calls `send` before it returns.
template <auto send>
void Pushing(Testbed& game, const Step& step) {
  Push(game, [&](Backend& backend, int64_t player) { send(backend, player, step); });
}

const StepForm pushSteps[] = {
    {"push gift CURRENCY N", "on top of what the player has: push gift Gem 50", Pushing<PushGift>},
    {"push wallet CURRENCY N", "the backend's copy changes to that amount", Pushing<PushWallet>},
    {"push hero NAME N", "the same for a hero's level; the hero joins if need be", Pushing<PushHero>},
    {"push gear NAME", "the same for a new piece", Pushing<PushGear>},
    {"push message TEXT", "in a box", Pushing<PushMessage>},
    {"push force-quit TEXT", "in a box that signs the player out", Pushing<PushQuit>},
    {"push other-device", "the player has signed in elsewhere", Pushing<PushOtherDevice>},
    {"push remote-values", "they are to be fetched again", Pushing<PushRemoteValues>},
};

}  // namespace

}  // namespace Varnholt
