#include "engine/device/SavedFile.h"

#include <lz4.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>
#include <memory>

#include "engine/core/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

uint32_t ChecksumOf(std::string_view bytes) {
  return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// --- Of text, the checksum is a last line of blanks and tabs, a bit each: whatever reads the file as JSON or
// XML skips it.
constexpr size_t kBits = 32, kSealSize = kBits + 1;

std::string Seal(std::string_view content) {
  const uint32_t sum = ChecksumOf(content);
  std::string seal = "\n";
  for (size_t bit = 0; bit < kBits; ++bit) seal += sum >> bit & 1 ? '\t' : ' ';
  return seal;
}

bool IsSealed(std::string_view bytes) {
  if (bytes.size() < kSealSize) return false;
  const std::string_view end = bytes.substr(bytes.size() - kSealSize);
  return end[0] == '\n' && end.find_first_not_of(" \t", 1) == std::string_view::npos;
}

std::string_view WithoutSeal(std::string_view bytes) {
  if (bytes.empty()) throw std::runtime_error("it is empty or cut short");
  if (!IsSealed(bytes)) return bytes;  // from before there were checksums
  const std::string_view content = bytes.substr(0, bytes.size() - kSealSize);
  if (Seal(content) != bytes.substr(content.size())) throw std::runtime_error("its checksum is wrong");
  return content;
}

// --- A compressed block has its checksum before it, and before that a mark. No block can begin so: damage to
// the mark doesn't make it one from before there were marks.
constexpr std::string_view kBlockMark("\0\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff", 16);

std::string Marked(std::string_view block) {
  const uint32_t sum = ChecksumOf(block);
  return std::string(kBlockMark).append(reinterpret_cast<const char*>(&sum), sizeof(sum)).append(block);
}

std::string_view WithoutMark(std::string_view bytes) {
  uint32_t sum = 0;
  const std::string_view block = bytes.substr(std::min(bytes.size(), kBlockMark.size() + sizeof(sum)));
  if (!block.empty()) std::memcpy(&sum, bytes.data() + kBlockMark.size(), sizeof(sum));
  if (block.empty() || sum != ChecksumOf(block)) throw std::runtime_error("its checksum is wrong");
  return block;
}

// Empty when it doesn't fit, or isn't compressed.
std::string Run(int (*code)(const char*, char*, int, int), std::string_view bytes) {
  static const auto buffer = std::make_unique<char[]>(SavedFile::kMostCompressed);
  if (bytes.size() > SavedFile::kMostCompressed) return {};
  const int size =
      code(bytes.data(), buffer.get(), static_cast<int>(bytes.size()), SavedFile::kMostCompressed);
  return {buffer.get(), static_cast<size_t>(std::max(0, size))};
}

void PutAside(const std::string& path, const std::exception& problem) {
  const std::string kept = Files::PutAside(path);
  Log::Warning("[Saves] " + path + " can't be used: " + problem.what() + ". It is kept as " + kept + ".");
}

}  // namespace

std::string SavedFile::Unpacked(std::string_view stored) const {
  if (form_ == SavedForm::kBare) return std::string(stored);
  if (form_ == SavedForm::kText) return std::string(WithoutSeal(stored));
  if (stored.starts_with(kBlockMark)) return Run(&LZ4_decompress_safe, WithoutMark(stored));
  return std::string(
      WithoutSeal(Run(&LZ4_decompress_safe, stored)));  // its checksum is inside, if it has one
}

// --- What the disk has refused, by path. Only the main thread holds anything.
namespace {
struct Held {
  SavedFile file;
  std::string content;
};
std::map<std::string, Held> held;
}  // namespace

bool SavedFile::WriteOrHold(std::string_view content) const {
  const bool isWritten = Write(content);
  held.erase(path_);
  if (!isWritten && !Packed(content).empty()) held.emplace(path_, Held{*this, std::string(content)});
  return isWritten;
}

bool SavedFile::WriteHeld() {
  return std::erase_if(held,
                       [](const auto& entry) { return entry.second.file.Write(entry.second.content); }) > 0;
}

size_t SavedFile::HeldBytes() {
  size_t sum = 0;
  for (const auto& [path, one] : held) sum += one.content.size();
  return sum;
}

void SavedFile::ForgetHeld(const std::string& folder) {
  std::erase_if(held, [&](const auto& entry) { return entry.first.starts_with(folder + "/"); });
}

bool SavedFile::ReadHeld(const Understand& understand) const {
  const auto found = held.find(path_);
  if (found == held.end()) return false;
  try {
    understand(found->second.content);
    return true;
  } catch (const std::exception& problem) {
    Log::Warning("[Saves] " + path_ + " can't be used: " + problem.what());
    held.erase(found);
    return false;
  }
}

bool SavedFile::Read(const Understand& understand, bool* wasDamaged) const {
  if (wasDamaged) *wasDamaged = false;
  if (ReadHeld(understand)) return true;
  const Found found = TryToRead(path_, understand);
  if (wasDamaged) *wasDamaged = found == Found::kDamaged;
  if (found == Found::kWhole) return true;
  if (TryToRead(BackupPath(), understand) != Found::kWhole) return false;
  Restore();
  return true;
}

SavedFile::Found SavedFile::TryToRead(const std::string& file, const Understand& understand) const {
  try {
    const std::optional<std::string> stored = Files::Read(file);
    if (!stored) return Found::kNothing;
    try {
      understand(Unpacked(*stored));
      return Found::kWhole;
    } catch (const std::exception& problem) {
      PutAside(file, problem);
      return Found::kDamaged;
    }
  } catch (const std::exception& problem) {
    Log::Warning(std::string("[Saves] ") + problem.what());
    return Found::kNothing;  // perhaps next time: Write() puts it aside
  }
}

// So that whoever lists the saves finds this one.
void SavedFile::Restore() const {
  std::error_code refused;  // then it is read from the backup again
  if (!Files::Exists(path_)) fs::copy_file(BackupPath(), path_, refused);
}

// Empty when it is too large for a compressed file.
std::string SavedFile::Packed(std::string_view content) const {
  if (form_ == SavedForm::kBare) return std::string(content);
  if (form_ == SavedForm::kText) return std::string(content) + Seal(content);
  const std::string block = Run(&LZ4_compress_default, content);
  return block.empty() ? block : Marked(block);
}

bool SavedFile::Write(std::string_view content) const {
  const std::string stored = Packed(content);
  if (stored.empty()) {
    Log::Warning("Failed to compress buffer");
    return false;
  }
  try {
    Replace(stored);
    return true;
  } catch (const std::exception& problem) {
    Log::Error("[Saves] " + path_ + " can't be saved now: " + problem.what());
    return false;
  }
}

void SavedFile::Replace(std::string_view stored) const {
  const std::string next = Files::WriteBeside(path_, stored, access_);
  try {
    KeepBackup();
    fs::rename(next, path_);
  } catch (const std::exception&) {
    Files::Delete(next);
    throw;
  }
}

// The file keeps its name until the new one takes it. Only what can be read becomes the backup. A former one
// that can't be read at the moment may be all that is left of what a child had.
void SavedFile::KeepBackup() const {
  try {
    const std::optional<std::string> now = Files::Read(path_);
    if (!now) return;
    Unpacked(*now);
  } catch (const std::exception& problem) {
    return PutAside(path_, problem);
  }
  try {
    Files::Read(BackupPath());
  } catch (const std::exception& problem) {
    PutAside(BackupPath(), problem);
  }
  Files::Delete(BackupPath());
  std::error_code refused;
  fs::create_hard_link(path_, BackupPath(), refused);
  if (refused) fs::copy_file(path_, BackupPath(), refused);
}

bool SavedFile::Rename(const std::string& path) {
  const std::string backup = BackupPath();
  std::error_code refused, none;  // there may be no backup
  fs::rename(path_, path, refused);
  if (refused) {
    Log::Error("[Saves] " + path_ + " can't be renamed: " + refused.message());
    return false;
  }
  path_ = path;
  fs::rename(backup, BackupPath(), none);
  return true;
}

bool SavedFile::Delete() const {
  held.erase(path_);
  Files::Delete(BackupPath());
  return Files::Delete(path_);
}

}  // namespace engine
