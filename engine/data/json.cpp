/*
 * Turns JSON text into a Value and back. ParseJson lets the library call Builder for each token,
 * and Builder keeps a stack of pointers into the growing tree, so values are made where they
 * belong. Writer walks the tree recursively and appends to one string. Failures while reading
 * leave as DataError.
 */
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include "engine/data/numbers.h"

namespace Engine {

namespace {

constexpr size_t deepest = 200;  // nobody nests this far; a hostile text would
// Limits the room reserved ahead, so that one huge table does not make the next one at its depth
// reserve as much.
constexpr size_t longestRow = 64;

/// Builds values while the library reads.
class Builder {
public:
  using Json = nlohmann::json;

  explicit Builder(Value& root) { open.push_back(&root); }

  bool null() { return Put(nullptr); }
  bool boolean(bool value) { return Put(value); }
  bool number_integer(Json::number_integer_t value) { return Put(value); }
  bool number_unsigned(Json::number_unsigned_t value) { return Put(value); }
  bool number_float(Json::number_float_t value, const std::string&) { return Put(value); }
  bool string(std::string& value) { return Put(std::move(value)); }
  bool binary(Json::binary_t&) { return false; }

  bool start_object(size_t) {
    Open(Value::Table());
    // The stack is as high here as in end_object for the table before at this depth, so both use
    // the same index.
    open.back()->MakeTable().reserve(lastSizes[open.size()]);
    return true;
  }
  bool key(std::string& name) {
    // The pointer stays good although the table may move its entries when it grows: it is popped
    // once its value is complete, before the next key.
    open.push_back(&open.back()->MakeTable().emplace_back(std::move(name), Value()).second);
    return true;
  }
  bool end_object() {
    lastSizes[open.size()] = std::min(open.back()->Size(), longestRow);
    return Close();
  }
  bool start_array(size_t) { return Open(Value::List()); }
  bool end_array() { return Close(); }

  bool parse_error(size_t, const std::string&, const Json::exception& error) {
    std::string message = error.what();
    message = message.substr(0, message.find("; last read"));  // it ends up in the log, and may have read a secret
    constexpr std::string_view before = "parse error at ";
    size_t begin = message.find(before);
    throw DataError(begin == std::string::npos ? message : message.substr(begin + before.size()));
  }

private:
  // The last of `open` is what the next value goes into: a list, or the entry that a key has just made.
  bool Put(Value value) {
    // A list stays open for more values, while an entry, or the root, is done after one.
    if (open.back()->IsList()) {
      open.back()->Add(std::move(value));
    } else {
      *open.back() = std::move(value);
      open.pop_back();
    }
    return true;
  }
  bool Open(Value container) {
    // Passing at a size of 200 and adding one for a list item gives 201, the last index of
    // lastSizes.
    if (open.size() > deepest) throw DataError("nested too deeply");
    if (open.back()->IsList()) {
      open.back()->Add(std::move(container));
      // Inside a list the new container needs its own place on the stack. Otherwise it takes over
      // the entry already there, so Close pops one in either case.
      open.push_back(&open.back()->MakeList().back());
    } else {
      *open.back() = std::move(container);
    }
    return true;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  std::vector<Value*> open;
  std::array<size_t, deepest + 2> lastSizes{};  // of tables, by depth: the next row is mostly like the last
};

/// About as long as its text will be: room made once is cheaper than a text that grows through megabytes.
size_t LengthOf(const Value& value) {
  // Rough guesses; a wrong one costs only memory or another growth of the string.
  constexpr size_t number = 10, signs = 4;
  size_t length = value.IsText() ? value.Text().size() : number;
  for (const Value& item : value.Items()) length += LengthOf(item) + signs;
  for (const auto& [name, entry] : value.Entries()) length += name.size() + LengthOf(entry) + signs;
  return length;
}

// Without the cast, bytes of UTF-8 letters could be negative and pass for control characters.
bool IsSpecial(char c) { return uint8_t(c) < 0x20 || c == '"' || c == '\\'; }

void WriteSpecial(std::string& out, char c) {
  constexpr std::string_view special = "\"\\\n\r\t", letters = "\"\\nrt", digits = "0123456789abcdef";
  size_t known = special.find(c);
  if (known != special.npos)
    out += '\\', out += letters[known];
  else
    out += "\\u00", out += digits[c >> 4], out += digits[c & 15];
}

void WriteText(std::string& out, std::string_view text) {
  out += '"';
  for (auto next = text.begin(); next != text.end();) {
    // Copies everything up to the next special character in one go.
    auto special = std::find_if(next, text.end(), IsSpecial);
    out.append(next, special);
    if (special != text.end()) WriteSpecial(out, *special++);
    next = special;
  }
  out += '"';
}

class Writer {
public:
  explicit Writer(bool indented) : indented(indented) {}

  // JSON has no notation for infinity or NaN, so those are written as null.
  void Write(const Value& value) {
    if (value.IsTable())
      Write('{', value.Entries(), '}');
    else if (value.IsList())
      Write('[', value.Items(), ']');
    else if (value.IsText())
      WriteText(out, value.Text());
    else if (value.IsNull() || (value.IsNumber() && !std::isfinite(value.Number())))
      out += "null";
    else
      out += value.Text();
  }

  std::string out;

private:
  void Write(char begin, const auto& entries, char end) {
    out += begin;
    ++depth;
    for (const auto& entry : entries) {
      if (&entry != &entries.front()) out += ',';
      NewLine();
      WriteEntry(entry);
    }
    // Lowered before the new line, so the closing bracket lines up with the line that opened it.
    // Empty containers stay on one line.
    --depth;
    if (!entries.empty()) NewLine();
    out += end;
  }
  void WriteEntry(const Value& value) { Write(value); }
  void WriteEntry(const std::pair<std::string, Value>& entry) {
    WriteText(out, entry.first);
    out += indented ? ": " : ":";
    Write(entry.second);
  }
  void NewLine() {
    if (indented) out += '\n', out.append(depth * 2, ' ');
  }

  bool indented;
  size_t depth = 0;
};

}  // namespace

Value ParseJson(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors begin a file like this
  Value value;
  Builder builder(value);
  nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
  return value;
}

std::string WriteJson(const Value& value, bool indented) {
  Writer writer(indented);
  writer.out.reserve(LengthOf(value));
  writer.Write(value);
  // The text is a member of a local, which return alone would copy.
  return std::move(writer.out);
}

}  // namespace Engine
