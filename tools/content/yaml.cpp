/*
 * Turns a YAML file into a tree of Values that each carry their file number and line. Convert and
 * ConvertTable call each other down the tree; ReadYaml starts them and turns the parser's
 * exceptions into problems and a null value.
 */
#include <yaml-cpp/yaml.h>

#include "tools/content/sources.h"

namespace Content {

static Value Convert(const YAML::Node& node, size_t file, int line);

static Value ConvertTable(const YAML::Node& node, size_t file) {
  Value::Table table;
  for (const auto& entry : node) {
    int line = entry.first.Mark().line + 1;
    // A name that is no scalar is treated as missing.
    std::string name = entry.first.IsScalar() ? entry.first.Scalar() : "";
    Value value = Convert(entry.second, file, line);
    bool isNew = std::none_of(table.begin(), table.end(), [&](auto& known) { return known.first == name; });
    if (name.empty()) Report(value, "a name is missing before the colon");
    if (!isNew) Report(value, "\"" + name + "\" stands here twice");
    table.emplace_back(std::move(name), std::move(value));
  }
  return table;
}

/// What follows a name in a table counts as written in the line of that name.
static Value Convert(const YAML::Node& node, size_t file, int line) {
  Value value;
  // 0 means that no name precedes the node; real lines start at 1, as the parser counts from 0.
  if (line == 0) line = node.Mark().line + 1;
  if (node.IsMap()) value = ConvertTable(node, file);
  if (node.IsScalar()) value = node.Scalar();
  if (node.IsSequence()) {
    value.MakeList();
    for (const YAML::Node& item : node) value.Add(Convert(item, file, 0));
  }
  // Set last, since assigning a converted table above replaces the whole value.
  value.line = PlaceOf(file, line);
  return value;
}

Value ReadYaml(const std::string& file, size_t number) try {
  return Convert(YAML::LoadFile(file), number, 0);
} catch (const YAML::BadFile&) {
  // Nothing was parsed, so there is no line to name.
  Problems::Get().AddLine(file + ": can't be read");
  return {};
} catch (const YAML::Exception& error) {
  Value where;
  where.line = PlaceOf(number, error.mark.line + 1);
  Report(where, error.msg);
  return {};
}

}  // namespace Content
