#pragma once
#include "engine/assets/text_asset.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Knows what nobody may be called.
class BlackListManager : public FastSingleton<BlackListManager> {
public:
  Ref<TextAsset> textBlackList;  // words between commas and line breaks; "#" begins a remark

  /// Whether the whole text is such a word, in whatever case; words inside a longer text are fine.
  bool IsContainOffensiveWord(std::string_view text) const;

  void OnWake() override;

private:
  FIELDS(BlackListManager, textBlackList)
  Set<std::string> list;  // in lower case
};

}  // namespace Varnholt
