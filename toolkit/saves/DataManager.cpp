#include "toolkit/saves/DataManager.h"

#include <fcntl.h>
#include <lz4.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <optional>

#include "engine/core/Log.h"
#include "engine/device/Files.h"

using namespace engine;

namespace Toolkit {

namespace fs = std::filesystem;

// What these give lies in a buffer that the next call uses again.
static std::optional<std::string_view> Run(int (*code)(const char*, char*, int, int),
                                           std::string_view bytes) {
  static const auto buffer = std::make_unique<char[]>(DataManager::bufferSize);
  if (bytes.size() > DataManager::bufferSize) return std::nullopt;
  int size = code(bytes.data(), buffer.get(), static_cast<int>(bytes.size()), DataManager::bufferSize);
  if (size < 0) return std::nullopt;
  return std::string_view(buffer.get(), static_cast<size_t>(size));
}
static std::optional<std::string_view> Compress(std::string_view bytes) {
  auto packed = Run(&LZ4_compress_default, bytes);
  return packed && !packed->empty() ? packed : std::nullopt;
}
static std::optional<std::string_view> Decompress(std::string_view packed) {
  return Run(&LZ4_decompress_safe, packed);
}

// The file keeps its name all the time, and gets a second one as the backup. What the backup was before is
// written over next: to free its space and to take new space would cost the disk as much again as the
// writing.
static void KeepBackup(const std::string& path, const std::string& next) {
  std::optional<std::string> now = Files::Read(path);
  if (!now || !Decompress(*now)) return;  // a damaged file must not take the place of a good backup
  std::string backup = DataManager::BackupPathFromPath(path);
  std::error_code refused;
  fs::rename(backup, next, refused);
  fs::create_hard_link(path, backup, refused);
  if (refused) Files::Write(backup, *now);
}

static void WriteOver(const std::string& path, std::string_view bytes) {
  std::error_code none;
  if (fs::hard_link_count(path, none) > 1 && !none)
    fs::remove(path);  // of a save that was cut short: still in use
  int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
  bool written = file >= 0;
  for (size_t done = 0; written && done < bytes.size();) {
    ssize_t count = ::write(file, bytes.data() + done, bytes.size() - done);
    if (count > 0) done += static_cast<size_t>(count);
    written = count > 0 || errno == EINTR;
  }
  written = written && ::ftruncate(file, static_cast<off_t>(bytes.size())) == 0 && ::fdatasync(file) == 0;
  std::string reason = std::strerror(errno);
  if (file >= 0) ::close(file);
  if (!written) throw std::runtime_error("Can't write " + path + ": " + reason);
}

bool DataManager::WriteFile(const std::string& path, const SaveDelegate& saveFunction) {
  ByteWriter writer;
  saveFunction(writer);
  auto buffered = Compress(writer.bytes);
  if (!buffered) {
    Log::Warning("Failed to compress buffer");
    return false;
  }
  std::string packed(*buffered);
  std::string next = path + ".new";
  if (fs::path folder = fs::path(path).parent_path(); !folder.empty()) Files::MakeFolder(folder.string());
  KeepBackup(path, next);
  WriteOver(next, packed);
  fs::rename(next, path);
  return true;
}

std::unique_ptr<SavedData> DataManager::ReaderFromCompressedFile(const std::string& path, bool* corruptData) {
  if (corruptData) *corruptData = false;
  for (const std::string& file : {path, BackupPathFromPath(path)}) {
    std::optional<std::string> packed = Files::Read(file);
    if (!packed) continue;
    if (auto bytes = Decompress(*packed)) return std::make_unique<SavedData>(std::string(*bytes));
    Log::Warning("Failed to decompress file");
    if (corruptData && file == path) *corruptData = true;
  }
  return nullptr;
}

void DataManager::DirectoryCopy(const std::string& source, const std::string& destination, bool copySubDirs) {
  if (!fs::is_directory(source))
    throw std::runtime_error("Source directory does not exist or could not be found: " + source);
  using Options = fs::copy_options;
  fs::create_directories(destination);
  fs::copy(source, destination, copySubDirs ? Options::recursive : Options::none);
}

}  // namespace Toolkit
