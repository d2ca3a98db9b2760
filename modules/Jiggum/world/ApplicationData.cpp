/*
 * Keeps a few lasting values of the toy in one file: a count of worlds, whether the tutorial was
 * shown, counters by name, and timestamps. The constructor loads them through Read, and Save
 * writes all of them through Write. Both must go through the fields in the same order, as the file
 * holds no field names.
 */
#include "modules/Jiggum/world/ApplicationData.h"

#include "engine/content/ContentError.h"

namespace Jiggum {

static constexpr int32_t kVersion = 3;

ApplicationData::ApplicationData(std::string file) : file_(std::move(file)) {
  Toolkit::DataManager::ReadFile(file_, [this](Toolkit::SavedData& saved) { Read(saved); });
}

void ApplicationData::Read(Toolkit::SavedData& saved) {
  const int32_t version = saved.Raw<int32_t>();
  if (version < 1 || version > kVersion) throw engine::ContentError("it is of an unknown version");
  namedCounters_.clear();
  createdWorldsCount_ = saved.Raw<int32_t>();
  hasShownTutorial_ = saved.Raw<uint8_t>() != 0;
  // Older files are shorter: version 1 ends here and version 2 after the counters. What they lack
  // keeps the value it had before.
  if (version == 1) return;
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count) {
    const std::string name(saved.Text());
    CounterOf(name) = saved.Raw<int32_t>();
  }
  if (version == 2) return;
  // Their number isn't in the file, so a change to the length of timestamps_ needs a new version.
  for (int64_t& timestamp : timestamps_) timestamp = saved.Raw<int64_t>();
}

void ApplicationData::Write(engine::ByteWriter& w) const {
  w.Raw(kVersion);
  w.Raw(createdWorldsCount_);
  w.Byte(hasShownTutorial_);
  w.Raw(static_cast<int32_t>(namedCounters_.size()));
  for (const auto& [name, value] : namedCounters_) {
    w.Text(name);
    w.Raw(value);
  }
  for (int64_t timestamp : timestamps_) w.Raw(timestamp);
}

void ApplicationData::Save() const {
  Toolkit::DataManager::WriteFile(file_, [this](engine::ByteWriter& w) { Write(w); });
}

// Adds an unknown name with 0, whereas GetCounterValue answers 0 and adds nothing.
int32_t& ApplicationData::CounterOf(const std::string& name) {
  for (auto& [known, value] : namedCounters_)
    if (known == name) return value;
  return namedCounters_.emplace_back(name, 0).second;
}

int32_t ApplicationData::GetCounterValue(const std::string& name) const {
  for (const auto& [known, value] : namedCounters_)
    if (known == name) return value;
  return 0;
}

void ApplicationData::IncrementCounter(const std::string& name) {
  ++CounterOf(name);
  Save();
}

}  // namespace Jiggum
