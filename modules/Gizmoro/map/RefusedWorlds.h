#pragma once
// Worlds that the disk refused when they were left. A child finds them among the others and goes on with them;
// they are written as soon as there is room.
#include <map>
#include <string>
#include <vector>

#include "framework/base/objects/Singleton.h"

namespace Gizmoro {

struct WrittenWorld {
  std::string text, picture;  // as in its files; the picture may be empty
};

class RefusedWorlds : public MirelCore::Singleton<RefusedWorlds> {
 public:
  static constexpr const char* kObjectName = "Gizmoro's refused worlds";
  void OnFrame() override;
  void OnPause(bool) override { TryAgain(); }
  void OnQuit() override { TryAgain(); }

  void Keep(const std::string& file, WrittenWorld world) { worlds_[file] = std::move(world); }
  void TryAgain();
  bool Forget(const std::string& file) { return worlds_.erase(file) > 0; }
  const WrittenWorld* Find(const std::string& file) const;
  std::vector<std::string> Files() const;

 private:
  std::map<std::string, WrittenWorld> worlds_;  // by the file that they will have
  double nextTry_ = 0;
};

}  // namespace Gizmoro
