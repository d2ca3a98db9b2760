/*
 * Passes saved progress between callers and compressed files, and copies folders; each call stands
 * alone, with no state kept here.
 */
#include "toolkit/saves/DataManager.h"

#include <filesystem>

using namespace engine;

namespace Toolkit {

namespace fs = std::filesystem;

static SavedFile FileAt(const std::string& path) { return SavedFile(path, SavedForm::kCompressed); }

bool DataManager::WriteFile(const std::string& path, const SaveDelegate& saveFunction) {
  // Everything is gathered in memory first, so a saveFunction that throws leaves the file
  // untouched.
  ByteWriter writer;
  saveFunction(writer);
  return FileAt(path).WriteOrHold(writer.bytes);
}

bool DataManager::ReadFile(const std::string& path, const ReadDelegate& readFunction, bool* wasDamaged) {
  const auto understand = [&](std::string_view saved) {
    // A fresh reader for each attempt, so the backup is read from its first byte.
    SavedData data{std::string(saved)};
    readFunction(data);
  };
  return FileAt(path).Read(understand, wasDamaged);
}

std::unique_ptr<SavedData> DataManager::ReaderFromCompressedFile(const std::string& path, bool* corruptData) {
  // Stays null when neither the file nor its backup can be read.
  std::unique_ptr<SavedData> data;
  auto keep = [&](std::string_view saved) { data = std::make_unique<SavedData>(std::string(saved)); };
  FileAt(path).Read(keep, corruptData);
  return data;
}

void DataManager::DirectoryCopy(const std::string& source, const std::string& destination, bool copySubDirs) {
  if (!fs::is_directory(source))
    throw std::runtime_error("Source directory does not exist or could not be found: " + source);
  using Options = fs::copy_options;
  fs::create_directories(destination);
  // Without copySubDirs, only the files directly in the source are copied.
  fs::copy(source, destination, copySubDirs ? Options::recursive : Options::none);
}

}  // namespace Toolkit
