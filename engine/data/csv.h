/// Tables as spreadsheets save them: commas between fields, and "quotes" around those that hold commas, quotes (twice)
/// or line breaks.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

using CsvRow = std::vector<std::string>;

/// Rows may have different lengths. Empty lines are left out.
std::vector<CsvRow> ParseCsv(std::string_view text);
/// The same without keeping them, which is much cheaper for a large table.
void ForEachCsvRow(std::string_view text, const std::function<void(const CsvRow& row)>& visit);

}  // namespace Engine
