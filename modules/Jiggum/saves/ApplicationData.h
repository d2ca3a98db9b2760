#pragma once
// A few facts about the visits as a whole, apart from any world. Each change is saved at once.
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "toolkit/saves/Exchange.h"

namespace Jiggum {

class ApplicationData {
 public:
  explicit ApplicationData(std::string file);  // reads what was saved there

  int32_t CreatedWorldsCount() const { return createdWorldsCount_; }
  void CountCreatedWorld() {
    ++createdWorldsCount_;
    Save();
  }
  bool HasShownTutorial() const { return hasShownTutorial_; }
  void SetHasShownTutorial() {
    hasShownTutorial_ = true;
    Save();
  }
  int32_t GetCounterValue(const std::string& name) const;  // 0 for one that was never counted
  void IncrementCounter(const std::string& name);

 private:
  struct Counter {
    std::string name;
    int32_t value = 0;
    template <class File>
    void Exchange(File& f) {
      f(name), f(value);
    }
  };
  template <class File>
  void Exchange(File& f) {
    f(createdWorldsCount_), f(hasShownTutorial_);
    if (f.version > 1) f(namedCounters_);
    if (f.version > 2)
      for (int64_t& timestamp : timestamps_) f(timestamp);
  }
  void Save();
  int32_t& CounterOf(const std::string& name);
  std::string file_;
  int32_t createdWorldsCount_ = 0;
  bool hasShownTutorial_ = false;
  std::vector<Counter> namedCounters_;
  std::array<int64_t, 3> timestamps_{};  // of sharing; kept as they were
};

}  // namespace Jiggum
