#pragma once
// The names of the store's stored preferences: "{0}.Store.StoreModel.IsFirstRun" begins with the app's own
// prefix.
#include <string>

#include "engine/core/Text.h"

namespace MirelStore {

class PlayerPrefsUtil {
 public:
  // The first one counts, for the whole run.
  static void SetPlayerPrefsPrefix(const std::string& prefix) {
    if (prefix_.empty()) prefix_ = prefix;
  }
  static std::string AppendPlayerPrefsPrefix(const std::string& key) {
    return engine::Format(key, prefix_.empty() ? "MirelStore" : prefix_);
  }
  static void Reset() { prefix_.clear(); }  // for tests

 private:
  static inline std::string prefix_;
};

}  // namespace MirelStore
