#pragma once
// The music of the title and of the house. Both are silent when the family has switched the music off.
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class RegularMusicContainer : public Container {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override { UpdateShouldMusic(); }

 protected:
  virtual void UpdateShouldMusic();
  void ReadSetting();
  bool shouldMusic = true;

 private:
  engine::Listening heard_;
};

class MenuMusicContainer final : public RegularMusicContainer {
 public:
  void OnEnable() override;

 private:
  void UpdateShouldMusic() override;
  void StartMusic(float seconds);
  void StopMusic(float seconds);
  engine::Routine FadeMusic(float volume, float seconds);
};

}  // namespace Hushwick
