#pragma once
#include "engine/format/date_time.h"
#include "game/core/files/file_helper.h"

/// What texts can be turned into; `TruncateString` is in file_helper.h.
namespace Varnholt::StringExtensions {

/// Every word begins with a capital, and has no other.
std::string FirstCharToUpper(std::string_view input);
/// Each word in lower case, as Base64.
std::vector<std::string> SplitWords(std::string_view input);
/// What stands between the commas, each once.
std::vector<std::string> ToList(std::string_view input);
/// What stands at that place between the commas, counted from 0; the last one for all places after it.
std::string_view EntryOfList(std::string_view input, int index);

std::string MD5Hash(std::string_view input);
inline std::string ComputeHash(std::string_view input) { return MD5Hash(input); }
std::string Base64Encode(std::string_view input);
std::string Base64Decode(std::string_view input);  // throws CodecError

DateTime ConvertToDateTime(std::string_view input, const DateTime& def);

}  // namespace Varnholt::StringExtensions
