#pragma once
// The values of A/B tests. Without a remote configuration every test has its default.
#include <map>
#include <string>
#include <vector>

namespace MirelParentsArea {

class AbTestManager {
 public:
  static void Init(const std::vector<std::string>& testNames) {
    for (const std::string& name : testNames) values_.try_emplace(name);
  }
  static void Set(const std::string& name, int value) { values_[name] = {true, value}; }
  static int Get(const std::string& name, int absent) {
    auto found = values_.find(name);
    return found == values_.end() || !found->second.first ? absent : found->second.second;
  }

 private:
  static inline std::map<std::string, std::pair<bool, int>> values_;
};

}  // namespace MirelParentsArea
