#include "server/raids/old_raids.h"

namespace Server {

// The newest ones of each side.
constexpr int attacks = 50;           // whose result may still be on its way, or its answer
constexpr int defences = 30;          // as many as the log lists
constexpr int unpaidDefences = 1000;  // before their reward was claimed

bool ForgetRaids(Database& data, int count) {
  const int64_t seen = data.Number("SELECT value FROM facts WHERE name = 'raids seen'").value_or(0);
  Rows found =
      data.Find("SELECT count(*), max(number) FROM (SELECT number FROM raids WHERE number > ? ORDER BY number LIMIT ?)",
                seen, count);
  found.Next();
  const bool isLast = found.Number(0) < count;
  const int64_t next = found.Number(1);
  data.Do(R"(DELETE FROM raids WHERE number > ?1 AND number <= ?2
    AND (attacker IS NULL OR EXISTS(
      SELECT 1 FROM raids AS newer WHERE newer.attacker = raids.attacker AND newer.number > raids.number
      LIMIT 1 OFFSET ?3 - 1))
    AND (status = 0 OR (status != 2 OR is_claimed) AND EXISTS(
      SELECT 1 FROM raids AS newer WHERE newer.defender = raids.defender AND newer.number > raids.number
      AND newer.status != 0 LIMIT 1 OFFSET ?4 - 1) OR EXISTS(
      SELECT 1 FROM raids AS newer WHERE newer.defender = raids.defender AND newer.number > raids.number
      AND newer.status != 0 LIMIT 1 OFFSET ?5 - 1)))",
          seen, next, attacks, defences, unpaidDefences);
  data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES('raids seen', ?)", isLast ? 0 : next);
  return !isLast;
}

}  // namespace Server
