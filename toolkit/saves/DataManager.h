#pragma once
// Saved progress as a compressed engine::SavedFile, which has a checksum and a backup. It belongs into the
// folder Application::Where().data.
//   const std::string path = Application::Where().data + "/poplift.save";
//   DataManager::WriteFile(path, [&](engine::ByteWriter& w) { w.Raw(level); });
//   if (!DataManager::ReadFile(path, [&](SavedData& r) { level = r.Raw<int32_t>(); })) level = 1;
#include <functional>
#include <memory>
#include <string>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/Event.h"
#include "engine/device/SavedFile.h"

namespace Toolkit {

// Reading beyond the end throws engine::ContentError.
class SavedData : public engine::ByteReader {
 public:
  explicit SavedData(std::string bytes) : bytes_(std::move(bytes)) {
    ByteReader::operator=(ByteReader(bytes_));
  }
  SavedData(const SavedData&) = delete;

 private:
  std::string bytes_;
};

class DataManager {
 public:
  using SaveDelegate = engine::Delegate<void(engine::ByteWriter&)>;
  using ReadDelegate = std::function<void(SavedData&)>;
  // The most that one file can hold, compressed or not.
  static constexpr int bufferSize = engine::SavedFile::kMostCompressed;

  // Makes missing folders. False when it doesn't fit or the disk refuses: the reason is in the log, the file
  // is as it was, and play goes on. What was refused is read all the same until the app ends.
  static bool WriteFile(const std::string& path, const SaveDelegate& saveFunction);
  // Calls `readFunction` with the saved progress. When the file is damaged or `readFunction` throws, it is
  // put aside and the backup is used, so `readFunction` begins from scratch each time. False when none can be
  // read. `wasDamaged` says whether the file itself was there but damaged.
  static bool ReadFile(const std::string& path, const ReadDelegate& readFunction, bool* wasDamaged = nullptr);
  // For those who can't tell whether they understood it. `corruptData` says whether the file itself was there
  // but damaged.
  static std::unique_ptr<SavedData> ReaderFromCompressedFile(const std::string& path,
                                                             bool* corruptData = nullptr);

  static std::string BackupPathFromPath(const std::string& path) { return path + ".bak"; }
  // Throws when the source is missing, or when a file is there already.
  static void DirectoryCopy(const std::string& source, const std::string& destination, bool copySubDirs);
};

}  // namespace Toolkit
