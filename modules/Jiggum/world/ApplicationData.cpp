#include "modules/Jiggum/world/ApplicationData.h"

#include <algorithm>
#include <filesystem>

#include "engine/content/ContentError.h"
#include "engine/core/Log.h"

namespace Jiggum {

static constexpr int32_t kVersion = 3;

ApplicationData::ApplicationData(std::string file) : file_(std::move(file)) {
  try {
    if (std::unique_ptr<Toolkit::SavedData> saved = Toolkit::DataManager::ReaderFromCompressedFile(file_))
      Read(*saved);
  } catch (const engine::ContentError&) {
    engine::Log::Error("[Jiggum] " + file_ + " is damaged.");
  }
}

void ApplicationData::Read(Toolkit::SavedData& saved) {
  if (saved.Raw<int32_t>() != kVersion) return;
  createdWorldsCount_ = saved.Raw<int32_t>();
  hasShownTutorial_ = saved.Raw<uint8_t>() != 0;
  for (int32_t count = saved.Raw<int32_t>(); count > 0; --count) {
    const std::string name(saved.Text());
    namedCounters_.emplace_back(name, saved.Raw<int32_t>());
  }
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
  try {
    std::filesystem::create_directories(std::filesystem::path(file_).parent_path());
    Toolkit::DataManager::WriteFile(file_, [this](engine::ByteWriter& w) { Write(w); });
  } catch (const std::exception& problem) {
    engine::Log::Error("[Jiggum] " + file_ + " can't be written: " + problem.what());
  }
}

int32_t ApplicationData::GetCounterValue(const std::string& name) const {
  const auto found = std::find_if(namedCounters_.begin(), namedCounters_.end(),
                                  [&](const auto& counter) { return counter.first == name; });
  return found == namedCounters_.end() ? 0 : found->second;
}

void ApplicationData::IncrementCounter(const std::string& name) {
  const auto found = std::find_if(namedCounters_.begin(), namedCounters_.end(),
                                  [&](const auto& counter) { return counter.first == name; });
  if (found == namedCounters_.end())
    namedCounters_.emplace_back(name, 1);
  else
    ++found->second;
  Save();
}

}  // namespace Jiggum
