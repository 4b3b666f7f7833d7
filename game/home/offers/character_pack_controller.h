#pragma once
#include "game/core/helpers/circular_buffer.h"
#include "game/core/singleton.h"
#include "game/data/tables/character_pack.h"

namespace Varnholt {

/// What a hero's pack is good for: it brings the hero, or makes one stronger whom the player has.
ENUM(CharacterPackType, Unlock, Upgrade)

/// Decides whose pack the home screen offers next. The heroes take turns, those whom the player has first, and this
/// device remembers who has had theirs.
class CharacterPackController : public Singleton<CharacterPackController> {
public:
  struct CharacterPackShowData {
    int characterId = 0;
    CharacterPackType characterPackType{};
    std::string packId;
    int circularIndex = -1;  // where the hero was last put among those shown lately
  };

  /// How often an offer opened by itself today.
  int CharacterPackShowingCount() const;
  void SetCharacterPackShowingCount(int count);
  /// On another day than the profile was last played on, the count begins anew.
  void SetupCharacterPack(int today);

  bool AnyCharacterPackToShow() const { return !Candidates().empty(); }
  // The hero chosen by these two has had their turn.
  std::optional<CharacterPackShowData> FindCharacterPackToShow();
  std::optional<CharacterPack> GetCharacterPackToShow();
  std::optional<CharacterPack> GetCharacterPack(const std::string& packId) const;
  /// Bought or not.
  std::optional<CharacterPack> GetRandomCharacterPackToShow() const;
  /// All that may be offered, as the remote values have them, but for heroes who wait in the log for nothing.
  static std::vector<CharacterPack> OfferedPacks();

  void OnStart() override;

private:
  void BeginDay() { SetCharacterPackShowingCount(0); }
  std::vector<CharacterPackShowData> Candidates() const;
  CircularBuffer<int> GetCircularBufferCharacter() const;
  void SetCircularBufferCharacter(const CircularBuffer<int>& heroes);
  std::vector<int> GetRoundShowings() const;
  void SetRoundShowings(const std::vector<int>& heroes);
  FIELDS(CharacterPackController)
};

}  // namespace Varnholt
