/*
 * Parses one text with a byte order mark, doubled quotes, a line break within quotes and a last
 * line without an end.
 */
#include "engine/data/csv.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("fields of a table may hold commas, quotes and line breaks") {
  std::vector<CsvRow> rows =
      ParseCsv("\xEF\xBB\xBFkey,en,vi\r\nHELLO,\"Hello, \"\"hero\"\"\",\"Xin\nchào\"\r\n\r\nEMPTY,,\nlast");
  REQUIRE(rows.size() == 4);
  CHECK(rows[0] == CsvRow{"key", "en", "vi"});
  CHECK(rows[1] == CsvRow{"HELLO", "Hello, \"hero\"", "Xin\nchào"});
  CHECK(rows[2] == CsvRow{"EMPTY", "", ""});
  // The blank line gave no row, while "EMPTY,," kept its two empty fields. A short row isn't
  // filled up.
  CHECK(rows[3] == CsvRow{"last"});
}
