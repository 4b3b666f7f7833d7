/*
 * Splits the text in one pass, with a flag for being inside quotes. The visitor gets a row that is
 * reused afterwards, so it must copy what it keeps, as ParseCsv does.
 */
#include "engine/data/csv.h"

namespace Engine {

void ForEachCsvRow(std::string_view text, const std::function<void(const CsvRow& row)>& visit) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some spreadsheets begin a file like this
  CsvRow row(1);                                                // its fields keep their memory from row to row
  size_t field = 0;
  bool quoted = false;
  auto beginField = [&](size_t number) {
    field = number;
    if (field == row.size()) row.emplace_back();
    row[field].clear();
  };
  auto endRow = [&] {
    // Cuts off fields left from a longer row before this one.
    row.resize(field + 1);
    if (row.size() > 1 || !row[0].empty()) visit(row);
    beginField(0);
  };
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (quoted) {
      // Inside quotes a doubled quote stands for one: "a""b" gives a"b.
      if (c != '"')
        row[field] += c;
      else if (text.substr(i + 1).starts_with('"'))
        row[field] += text[++i];
      else
        quoted = false;
    } else if (c == '"') {
      quoted = true;
    } else if (c == ',') {
      beginField(field + 1);
    } else if (c == '\n') {
      endRow();
    } else if (c != '\r') {
      row[field] += c;
    }
  }
  // The last row may lack a line break; after one, this row is empty and skipped.
  endRow();
}

std::vector<CsvRow> ParseCsv(std::string_view text) {
  std::vector<CsvRow> rows;
  ForEachCsvRow(text, [&](const CsvRow& row) { rows.push_back(row); });
  return rows;
}

}  // namespace Engine
