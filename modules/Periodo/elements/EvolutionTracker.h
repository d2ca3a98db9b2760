#pragma once
// Which elements the child has made, and which one the blob was last.
#include <string>
#include <vector>

namespace Periodo {

struct PersistentData {
  std::string LastUsedElement;
  bool HasStartedBefore = false;
  std::vector<int> EvolvedElements;  // atomic numbers, in the order in which they were made
  int ResetCount = 0;
};

class EvolutionTracker {
 public:
  // A file that can't be read is kept beside it under another name.
  explicit EvolutionTracker(std::string path);
  static std::string DefaultPath();
  static inline const std::string kDeleteKey = "periodo_delete_progress";  // set where parents erase progress

  const std::string& LastUsedElement() const { return data_.LastUsedElement; }
  bool ElementHasBeenEvolved(int atomicNumber) const;
  size_t Count() const { return data_.EvolvedElements.size(); }
  // The blob is this element now. True when it is the first time.
  bool EvolveElement(const std::string& symbol, int atomicNumber);
  void Reset();  // the next blob to begin with is another one than before

 private:
  void Load();
  void Save() const;
  std::string path_;
  PersistentData data_;
};

}  // namespace Periodo
