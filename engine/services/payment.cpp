/*
 * Plays a store purchase and keeps its orders as JSON in the device folder. Buy passes the
 * connection, the player's answer and the mood in turn, and saves the order before it reports an
 * id. The order stays open until Finish removes it. Book loads the file on first use, and Keep
 * writes the whole book back.
 */
#include "engine/services/payment.h"

#include "engine/base/log.h"
#include "engine/data/guid.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/files/files.h"

namespace Engine {

static std::string BookFile() { return Device::Folder() + "/orders"; }

Task<Payment::Result> Payment::Buy(std::string product, std::string player, std::string goods) {
  if (!co_await Reach()) co_return Result{PaymentAnswer::NoConnection};
  if (!co_await AskPlayer(product)) co_return Result{PaymentAnswer::Cancelled};
  if (mood == ServiceMood::Refuses) co_return Result{PaymentAnswer::Refused};
  // A default date is already past, so IsPaid holds at once; with 5 seconds it turns true 5
  // seconds from now.
  const DateTime paidAt = secondsUntilPaid ? DateTime::UtcNow() + TimeSpan::FromSeconds(*secondsUntilPaid) : DateTime();
  const std::string order =
      TextForm<Guid>::ToText(Guid::New());  // the game remembers it longer than this book may last
  ++Book().ordersEver;
  Book().open.push_back({order, product, player, goods, paidAt});
  if (!Keep()) {
    Book().open.pop_back();
    co_return Result{PaymentAnswer::Refused};
  }
  co_await Reach();
  co_return Result{secondsUntilPaid ? PaymentAnswer::Later : PaymentAnswer::Paid, order};
}

Task<bool> Payment::AskPlayer(const std::string& product) {
  if (playerCancels || asked.IsEmpty()) co_return !playerCancels;
  // Must come before the event, since a handler may call Answer while it runs.
  playersAnswer = {};
  const Completion<bool> answer = playersAnswer;
  asked(product);
  co_return co_await answer;
}

Payment::OrderBook& Payment::Book() {
  // The flag is set before reading, so a missing or malformed file is tried once and leaves the
  // book empty.
  if (std::exchange(isBookRead, true)) return book;
  if (const auto kept = Files::Read(BookFile())) try {
      book = FromJson<OrderBook>(*kept);
    } catch (const DataError& error) {
      LogError(BookFile() + ": " + error.what());
    }
  return book;
}

void Payment::Amend(const std::string& order, std::string goods) {
  const auto known = std::ranges::find(Book().open, order, &Order::id);
  if (known == Book().open.end()) return;
  // "A" becomes "A+", so a late Finish("A") no longer closes it.
  known->id += "+";
  known->goods = std::move(goods);
  Keep();
}

void Payment::Finish(const std::string& order) {
  std::erase_if(Book().open, [&](const Order& one) { return one.id == order; });
  Keep();
}

void Payment::Rename(const std::string& player, const std::string& now) {
  for (Order& order : Book().open)
    if (order.player == player) order.player = now;
  Keep();
}

bool Payment::Keep() { return Files::WritePrivate(BookFile(), ToJson(Book())); }

}  // namespace Engine
