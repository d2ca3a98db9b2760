#pragma once
// The saved whole: both realms, who lives there, and what is still to come.
#include "modules/Jiggum/characters/JCharacterManager.h"

namespace Jiggum {

class World {
 public:
  // Reads what was saved in that folder; without one nothing is kept.
  explicit World(std::string folder, int64_t id = 0);
  bool Save();  // false when the disk refuses a part of it; the next save tries that again
  int64_t Id() const { return created_; }
  bool IsNew() const { return isNew_; }

  Realm& CurrentRealm() const { return *realms_[current_]; }
  Realm& NotCurrentRealm() const { return *realms_[1 - current_]; }
  Realm& GetOtherRealm(const Realm& realm) const { return *realms_[&realm == realms_[0].get() ? 1 : 0]; }
  // A frame; what lies around the view lives.
  void Update(float seconds, const engine::Rect& view);
  void LateUpdate();
  engine::Delegate<void(Cell)> OnJellyRemoved;  // in the current realm
  void SwitchRealm() {
    CurrentRealm().objects.UnloadViews();
    CurrentRealm().radios.ClearAllRadios();
    current_ = 1 - current_;
  }

  OrderManager orders;
  JCharacterManager characters;
  float PlayTime = 0;
  engine::Vector2 CameraPosition{0, 2.4f};
  bool ZoomedOut = false;

 private:
  OrderManager::Result ExecuteOrder(const SpawnOrder& order);
  OrderManager::Result Spawn(const JObjectBlueprint& blueprint, Cell cell);
  void Read(Toolkit::SavedData& saved);
  template <class File>
  void Exchange(File& f);
  std::string File() const { return folder_ + "/world.data"; }
  std::string folder_;
  std::array<std::unique_ptr<Realm>, 2> realms_;
  size_t current_ = 0;
  int64_t created_;
  bool isNew_ = false;
};

}  // namespace Jiggum
