/*
 * Stores objects as tables of their reflected fields in the persistent folder, and reads and
 * writes plain files by path. Saving goes through ToTable and WriteObjectTable; loading reads the
 * table back and sends each entry that matches a field through SetField, which converts numbers
 * first. Entries and fields are matched by jsonName alone, so renaming a field cuts it off from
 * files already saved.
 */
#include "game/core/files/file_helper.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/codecs/object_table.h"
#include "engine/data/json.h"
#include "engine/files/files.h"

namespace Varnholt {

std::string TruncateString(std::string_view text, int length) {
  // Bytes of the form 10xxxxxx continue a UTF-8 letter, so only the others count.
  auto beginsLetter = [](char c) { return (c & 0xC0) != 0x80; };
  // Cuts in front of the first letter too many: with length 3, "héllo" gives "hél...", while "hél"
  // runs to the end and stays whole.
  for (size_t i = 0; i < text.size(); ++i)
    if (beginsLetter(text[i]) && length-- <= 0) return std::string(text.substr(0, i)) + "...";
  return std::string(text);
}

namespace FileHelper {

// ---- tables of fields

static Value ToTable(const Type& type, const void* data) {
  Value table{Value::Table()};
  for (const Field& field : type.fields) {
    Value value = ToValue(*field.type, field.In(data));
    // An enum is wrapped in a table with one entry, under the name of its type.
    if (field.type->kind == Kind::Enum) value = Value::Table{{field.type->name, std::move(value)}};
    table.Set(field.jsonName, std::move(value));
  }
  return table;
}

void SaveDataToBinary(const std::string& fileName, const Type& type, const void* data) {
  try {
    Files::Write(GetDataPath(fileName), WriteObjectTable(ToTable(type, data)));
  } catch (const CodecError& error) {
    LogError("Failed to serialize. Reason: " + std::string(error.what()));
    throw;
  }
}

/// Numbers of one kind stand for those of another, also for yes and no.
static Value Converted(const Value& value, Kind kind) {
  if (kind == Kind::Bool && value.IsNumber()) return value.Number() != 0;
  if (kind == Kind::Float && value.IsBool()) return int(value.Bool());
  // 2.6 becomes 3. Numbers of 2^31 and beyond go on unchanged, for FromValue to judge.
  if (kind == Kind::Integer && value.IsNumber() && std::abs(value.Number()) < 0x1p31)
    return int64_t(std::nearbyint(value.Number()));
  return value;
}

static void SetField(const Field& field, void* data, const Value& value) {
  // Relies on the order of Kind: everything up to Text is simple. A DataError in a simple field is
  // passed on and ends the load; in the others it is logged and the next entry follows.
  bool isSimple = field.type->kind <= Kind::Text;
  // The field keeps the value it had.
  if (field.type->kind == Kind::Text && value.IsNull()) return;
  try {
    FromValue(*field.type, field.In(data), Converted(value, field.type->kind));
  } catch (const DataError& error) {
    if (isSimple) throw;
    LogError("Exception when parse : " + field.type->name + ", message: " + error.what());
  }
}

bool LoadDataByBinary(const std::string& fileName, const Type& type, void* data) {
  std::string path = GetDataPath(fileName);
  Log("Load data path: " + path);
  std::optional<std::string> bytes = Files::Read(path);
  if (!bytes) return Log("File not exxist"), false;
  Log("Start load");
  try {
    Value table = ReadObjectTable(*bytes);
    // Entries without a field are ignored, and fields without an entry keep what the object held
    // before.
    for (const auto& [name, value] : table.Entries())
      for (const Field& field : type.fields)
        if (field.jsonName == name) SetField(field, data, value);
  } catch (const CodecError& error) {
    LogError("Failed to deserialize. Reason: " + std::string(error.what()));
    throw;
  } catch (const DataError& error) {
    // Fields read before the error stay set, and the caller still gets true.
    LogError("Exception: " + std::string(error.what()));
  }
  return true;
}

std::string GetDataPath(const std::string& fileName) { return Files::Persistent() + "/" + fileName + ".data"; }
bool HasDataLocal(const std::string& fileName) { return Files::Exists(GetDataPath(fileName)); }
bool IsDataExists(const std::string& fileNameData) { return HasDataLocal(fileNameData); }
void DeleteFile(const std::string& fileName) { Files::Delete(GetDataPath(fileName)); }
// "save" gives "saveGuestData" whatever the user id, and GetDataPath puts ".data" behind it.
std::string GenerateDataFileName(const std::string& fileName, const std::string&) { return fileName + "GuestData"; }
std::string GenerateGuestFileName(const std::string& fileName) { return fileName + "Guest"; }

// ---- any files

void SaveFile(std::string_view data, const std::string& path) {
  if (!Files::Write(path, data)) LogWarning("could not save " + path);
}
std::string LoadFile(const std::string& path) { return Files::Read(path).value_or(""); }
bool SaveFileBinary(std::string_view data, const std::string& path) { return Files::Write(path, data); }
std::optional<std::string> LoadFileBinary(const std::string& path) { return Files::Read(path); }

bool IsFile(const std::string& pathFile) {
  if (!Files::Exists(pathFile)) throw std::runtime_error("there is no " + pathFile);
  return !Files::IsFolder(pathFile);
}

std::string FileNameToTitle(std::string name, int length) {
  // Removes every occurrence, not just one at the end; both endings have 4 characters.
  for (const char* ending : {".mp3", ".MP3"})
    for (size_t at; (at = name.find(ending)) != name.npos;) name.erase(at, 4);
  for (char& c : name)
    if (c == '-' || c == '_' || c == ',') c = ' ';
  return TruncateString(name, length);
}

}  // namespace FileHelper
}  // namespace Varnholt
