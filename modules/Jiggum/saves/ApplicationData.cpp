/*
 * Loads the file when the object is made and writes it whole at each change. Both ways run through
 * the one Exchange template in the header, so the order of the fields can't differ between them.
 * The version stands first, because reading needs it to know which fields follow.
 */
#include "modules/Jiggum/saves/ApplicationData.h"

#include "engine/content/ContentError.h"
#include "toolkit/saves/DataManager.h"

namespace Jiggum {

// Version 1 ends before the named counters and version 2 before the timestamps. Save writes
// version 3, whatever was read.
static constexpr int32_t kVersion = 3;

ApplicationData::ApplicationData(std::string file) : file_(std::move(file)) {
  Toolkit::DataManager::ReadFile(file_, [this](Toolkit::SavedData& saved) {
    const int32_t version = saved.Raw<int32_t>();
    if (version < 1 || version > kVersion) throw engine::ContentError("it is of an unknown version");
    Toolkit::LoadingFile read(saved, version);
    Exchange(read);
  });
}

void ApplicationData::Save() {
  Toolkit::DataManager::WriteFile(file_, [this](engine::ByteWriter& w) {
    w.Raw(kVersion);
    Toolkit::SavingFile written(w, kVersion);
    Exchange(written);
  });
}

// A new name starts at 0, so its first increment gives 1. The reference holds only until another
// counter is added to the vector.
int32_t& ApplicationData::CounterOf(const std::string& name) {
  for (Counter& counter : namedCounters_)
    if (counter.name == name) return counter.value;
  return namedCounters_.emplace_back(name).value;
}

int32_t ApplicationData::GetCounterValue(const std::string& name) const {
  for (const Counter& counter : namedCounters_)
    if (counter.name == name) return counter.value;
  return 0;
}

void ApplicationData::IncrementCounter(const std::string& name) {
  ++CounterOf(name);
  Save();
}

}  // namespace Jiggum
