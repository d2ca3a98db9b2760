#pragma once
// Saved progress: one compressed file, and beside it ("garden.dat.bak") what it held before.
//   DataManager::WriteFile(path, [&](engine::ByteWriter& w) { w.Raw(level); w.Text(name); });
//   if (auto saved = DataManager::ReaderFromCompressedFile(path)) level = saved->Raw<int32_t>(), name =
//   saved->Text();
#include <memory>
#include <string>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"
#include "engine/core/Event.h"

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
  static constexpr int bufferSize = 1 << 20;  // the most that one file can hold, compressed or not

  // False when it doesn't fit: the file is as it was. Throws std::runtime_error when the disk refuses.
  static bool WriteFile(const std::string& path, const SaveDelegate& saveFunction);
  // The backup when the file is missing or damaged; none when neither can be read. `corruptData` says whether
  // the file itself was there but damaged.
  static std::unique_ptr<SavedData> ReaderFromCompressedFile(const std::string& path,
                                                             bool* corruptData = nullptr);

  static std::string BackupPathFromPath(const std::string& path) { return path + ".bak"; }
  // Throws when the source is missing, or when a file is there already.
  static void DirectoryCopy(const std::string& source, const std::string& destination, bool copySubDirs);
};

}  // namespace Toolkit
