#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

struct VnPublicUserProfile;

/// What players see of each other. Its own object stays active; `content` is shown and hidden.
class ShowUserProfile : public Singleton<ShowUserProfile> {
public:
  /// Once the backend has told who that is.
  Task<> ShowProfile(int64_t userId, bool isShowClan);

  void OnStart() override;

private:
  void ShowPlayer(const VnPublicUserProfile& player);
  void ShowLeague(const VnPublicUserProfile& player);
  void ShowClan(const VnPublicUserProfile& player, bool isShowClan);
  Task<> ShowHeroes(std::vector<int> heroes);

  Ref<Node> content;
  Ref<Button> backButton;
  Ref<Label> txtTitle, txtName, txtPowerTeam, txtWinRate;
  Ref<Panel> fameAvatar;
  Ref<ImageView> avatar, countryFlag;
  Ref<ImageView> iconLeague;
  Ref<Label> txtNameLeague, mmrText;
  Ref<ImageView> iconHero1, iconHero2, iconHero3;
  Ref<Node> clanObj;
  Ref<Label> txtNameClan, txtClanRegency;
  Ref<Button> btnGoMyClan;
  FIELDS(ShowUserProfile, content, backButton, txtTitle, txtName, txtPowerTeam, txtWinRate, fameAvatar, avatar,
         countryFlag, iconLeague, txtNameLeague, mmrText, iconHero1, iconHero2, iconHero3, clanObj, txtNameClan,
         txtClanRegency, btnGoMyClan)

  int requests = 0;
};

}  // namespace Varnholt
