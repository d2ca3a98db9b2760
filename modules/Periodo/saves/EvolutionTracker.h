#pragma once
// Which elements the child has made, and which one the blob was last. One in each scene that needs to know;
// what they know is the same for the whole visit.
#include <optional>
#include <string>
#include <vector>

#include "toolkit/registry/SingleBehaviour.h"

namespace Periodo {

struct PersistentData {
  std::string LastUsedElement;
  bool HasStartedBefore = false;     // the lab has introduced its tools
  std::vector<int> EvolvedElements;  // atomic numbers, in the order in which they were made
  int ResetCount = 0;

  template <class File>
  void Exchange(File& f) {
    f("LastUsedElement", LastUsedElement), f("HasStartedBefore", HasStartedBefore);
    f("EvolvedElements", EvolvedElements), f("ResetCount", ResetCount);
  }
  void Clear();                       // the next blob to begin with is another one than before
  void Parse(std::string_view text);  // throws when it isn't whole
  std::string ToText() const;
};

class EvolutionTracker : public Toolkit::SingleBehaviour<EvolutionTracker> {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  void OnPause(bool paused) override;

  static void LoadData();  // once a visit
  static void Save();
  bool IsFirstStart() const { return !persistentData_->HasStartedBefore; }
  void SaveFirstStart();
  bool ElementHasBeenEvolved(int atomicNumber) const;
  void EvolveElement(int atomicNumber);
  static const std::string& LastUsedElement();
  static void SetLastUsedElement(const std::string& symbol);
  void Reset();
  void CheckPrefs();

  // --- For developers
  void EvolveAll() { Evolve(1, 118); }
  void EvolveSome() { Evolve(2, 5); }
  void Fields(engine::FieldVisitor& f) override;

 private:
  void Evolve(int first, int last);
  static void Forget();  // the visit is over
  static inline std::optional<PersistentData> persistentData_;
};

}  // namespace Periodo
