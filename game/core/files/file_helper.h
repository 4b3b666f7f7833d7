/// Files in the game's data folder. An object can be kept there as a table of its fields, which may come and go from
/// version to version.
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// Longer texts are cut after `length` letters, with "..." behind.
std::string TruncateString(std::string_view text, int length);

namespace FileHelper {

void SaveDataToBinary(const std::string& fileName, const Type& type, const void* data);
bool LoadDataByBinary(const std::string& fileName, const Type& type, void* data);

template <class T>
void SaveDataToBinary(const std::string& fileName, const T& data) {
  SaveDataToBinary(fileName, TypeOf<T>(), &data);
}
/// None when there is no such file. Throws CodecError when it is damaged.
template <class T>
std::optional<T> LoadDataByBinary(const std::string& fileName) {
  T data;
  return LoadDataByBinary(fileName, TypeOf<T>(), &data) ? std::optional(std::move(data)) : std::nullopt;
}

// Those files by their names, without folder and ending.
std::string GetDataPath(const std::string& fileName);
bool HasDataLocal(const std::string& fileName);
bool IsDataExists(const std::string& fileNameData);
void DeleteFile(const std::string& fileName);
/// One for all users of the device.
std::string GenerateDataFileName(const std::string& fileName, const std::string& userId);
std::string GenerateGuestFileName(const std::string& fileName);

// Any files by their paths.
void SaveFile(std::string_view data, const std::string& path);
std::string LoadFile(const std::string& path);  // "" when there is none
bool SaveFileBinary(std::string_view data, const std::string& path);
std::optional<std::string> LoadFileBinary(const std::string& path);
bool IsFile(const std::string& pathFile);  // throws when there is nothing

/// "my_song-1.mp3" is "my song 1".
std::string FileNameToTitle(std::string name, int length);

}  // namespace FileHelper
}  // namespace Varnholt
