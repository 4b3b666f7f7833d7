#include "engine/data/csv.h"

namespace Engine {

std::vector<CsvRow> ParseCsv(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some spreadsheets begin a file like this
  std::vector<CsvRow> rows;
  CsvRow row(1);
  bool quoted = false;
  auto endRow = [&] {
    if (row.size() > 1 || !row[0].empty()) rows.push_back(std::move(row));
    row = CsvRow(1);
  };
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (quoted) {
      if (c != '"')
        row.back() += c;
      else if (text.substr(i + 1).starts_with('"'))
        row.back() += text[++i];
      else
        quoted = false;
    } else if (c == '"') {
      quoted = true;
    } else if (c == ',') {
      row.emplace_back();
    } else if (c == '\n') {
      endRow();
    } else if (c != '\r') {
      row.back() += c;
    }
  }
  endRow();
  return rows;
}

std::string WriteCsvRow(const CsvRow& row) {
  std::string line;
  for (const std::string& field : row) {
    if (&field != &row.front()) line += ',';
    if (field.find_first_of(",\"\r\n") == field.npos) {
      line += field;
      continue;
    }
    line += '"';
    for (char c : field) line.append(c == '"' ? 2 : 1, c);
    line += '"';
  }
  return line + "\r\n";
}

}  // namespace Engine
