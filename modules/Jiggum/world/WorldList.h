#pragma once
// The worlds that were saved: a folder each, named by the second in which it began.
#include <cstdint>
#include <string>
#include <vector>

namespace Jiggum {

class WorldList {
 public:
  explicit WorldList(std::string folder) : folder_(std::move(folder)) {}
  std::vector<int64_t> ListWorlds() const;  // the newest first
  int64_t NewId() const;                    // one that no world has
  void RemoveWorld(int64_t id) const;       // for good
  std::string WorldPath(int64_t id) const { return folder_ + "/" + std::to_string(id); }
  std::string WorldScreenshotPath(int64_t id) const { return WorldPath(id) + "/screenshot.png"; }

 private:
  std::string folder_;
};

}  // namespace Jiggum
