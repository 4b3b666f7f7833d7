#include "engine/services/payment.h"

#include "engine/base/log.h"
#include "engine/data/guid.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/files/files.h"

namespace Engine {

static std::string OrdersFile() { return Device::Folder() + "/orders"; }

Task<Payment::Result> Payment::Buy(std::string product, std::string player, std::string goods) {
  if (!co_await Reach()) co_return Result{PaymentAnswer::NoConnection};
  if (!co_await AskPlayer(product)) co_return Result{PaymentAnswer::Cancelled};
  if (mood == ServiceMood::Refuses) co_return Result{PaymentAnswer::Refused};
  const DateTime paidAt = DateTime::UtcNow() + TimeSpan::FromSeconds(secondsUntilPaid.value_or(0));
  const std::string order = AddOrder({.product = product, .player = player, .goods = goods, .paidAt = paidAt});
  co_await Reach();
  co_return Result{secondsUntilPaid ? PaymentAnswer::Later : PaymentAnswer::Paid, order};
}

Task<bool> Payment::AskPlayer(const std::string& product) {
  if (playerCancels || asked.IsEmpty()) co_return !playerCancels;
  playersAnswer = {};
  const Completion<bool> answer = playersAnswer;
  asked(product);
  co_return co_await answer;
}

const std::vector<Payment::Order>& Payment::OpenOrders() {
  if (orders) return *orders;
  orders.emplace();
  if (const auto kept = Files::Read(OrdersFile())) try {
      *orders = FromJson<std::vector<Order>>(*kept);
    } catch (const DataError& error) {
      LogError(OrdersFile() + ": " + error.what());
    }
  return *orders;
}

static std::string NewId() { return TextForm<Guid>::ToText(Guid::New()); }

std::string Payment::AddOrder(Order order) {
  OpenOrders();
  order.id = NewId();
  orders->push_back(std::move(order));
  Keep();
  return orders->back().id;
}

void Payment::Amend(const std::string& order, std::string goods) {
  OpenOrders();
  const auto known = std::ranges::find(*orders, order, &Order::id);
  if (known == orders->end()) return;
  known->id = NewId();
  known->goods = std::move(goods);
  Keep();
}

void Payment::Finish(const std::string& order) {
  OpenOrders();
  std::erase_if(*orders, [&](const Order& one) { return one.id == order; });
  Keep();
}

void Payment::Keep() const { Files::WritePrivate(OrdersFile(), ToJson(*orders)); }

}  // namespace Engine
