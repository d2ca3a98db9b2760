/*
 * Reads whole files into strings and replaces them by way of a temporary neighbour. Write() is
 * WriteBeside() followed by a rename within the same folder, so a reader meets either the old
 * content or the new. Failed system calls become exceptions with the text of errno, which is why
 * the clean-up steps put errno back before they call Fail(). TryToWrite() turns such an exception
 * into a warning and false. Temporary files are known by their name pattern alone, and
 * DeleteLeftovers() relies on that.
 */
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/DeviceState.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// mkostemp() needs the six X at the very end and replaces them: "a.json" is first written as, say,
// "a.json.new-k3Bz9Q".
constexpr std::string_view kTemporary = ".new-XXXXXX";

[[noreturn]] void Fail(const std::string& what, const std::string& path) {
  throw std::runtime_error("Can't " + what + " " + path + ": " + std::strerror(errno));
}

// Closes the descriptor at the end of its block.
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0) ::close(number);
  }
};

// "--set disk=0" fills the app's own disk. Pictures that a play script takes lie elsewhere.
bool IsSaidToBeFull(const std::string& path, size_t bytes) {
  const DeviceState& device = TheDevice();
  const std::string& root = Application::Where().root;
  // Only the size of this one file counts, and freeBytes isn't lowered here: with 100 bytes free,
  // 100 pass and 101 don't. An empty root is ruled out because every path starts with the empty
  // text.
  return device.disk == DeviceState::Disk::kGiven && static_cast<int64_t>(bytes) > device.freeBytes &&
         !root.empty() && path.starts_with(root);
}

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return false;
    // write() may take less than it was given; the rest goes in the next round.
    bytes.remove_prefix(static_cast<size_t>(written));
  }
  // The bytes must be on the disk before a rename gives them the real name, or a power cut could
  // leave that name on a file without its content.
  return ::fsync(file) == 0;
}

}  // namespace

std::optional<std::string> Files::Read(const std::string& path) {
  Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (file.number < 0) {
    // ENOTDIR means that a folder in the path is really a file, so nothing can lie below it.
    if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
    Fail("read", path);
  }
  std::string bytes;
  char block[65536];
  for (;;) {
    ssize_t count = ::read(file.number, block, sizeof(block));
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("read", path);
    if (count == 0) return bytes;
    bytes.append(block, static_cast<size_t>(count));
  }
}

std::string Files::WriteBeside(const std::string& path, std::string_view bytes, FileAccess access) {
  fs::path folder = fs::path(path).parent_path();
  if (!folder.empty()) MakeFolder(folder.string());
  std::string temporary = path + std::string(kTemporary);
  Descriptor file{::mkostemp(temporary.data(), O_CLOEXEC)};  // readable by the owner only
  if (file.number < 0) Fail("write", path);
  // A rename keeps these rights, so the file has them from the moment it gets its real name.
  if (access == FileAccess::kNormal) ::fchmod(file.number, 0644);
  const bool isFull = IsSaidToBeFull(path, bytes.size());
  if (!isFull && WriteAll(file.number, bytes)) return temporary;
  // unlink() may change errno, so the reason is saved first. The pretended full disk made no
  // system call and gets its reason here.
  int reason = isFull ? ENOSPC : errno;
  ::unlink(temporary.c_str());
  errno = reason;
  Fail("write", path);
}

void Files::Write(const std::string& path, std::string_view bytes, FileAccess access) {
  std::string temporary = WriteBeside(path, bytes, access);
  if (::rename(temporary.c_str(), path.c_str()) == 0) return;
  int reason = errno;
  ::unlink(temporary.c_str());
  errno = reason;
  Fail("write", path);
}

bool Files::TryToWrite(const std::string& path, std::string_view bytes, FileAccess access) {
  try {
    Write(path, bytes, access);
    return true;
  } catch (const std::exception& problem) {
    Log::Warning(std::string("[Files] ") + problem.what());
    return false;
  }
}

void Files::DeleteLeftovers(const std::string& folder) {
  // 11 - 6 = 5 characters, ".new-". In "a.json.new-k3Bz9Q", 17 long, they are compared from
  // position 6.
  static constexpr size_t kSame = kTemporary.size() - 6;  // the rest differs
  std::error_code error;
  std::vector<fs::path> leftovers;
  for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
       entry.increment(error)) {
    const std::string name = entry->path().filename().string();
    if (name.size() > kTemporary.size() &&
        name.compare(name.size() - kTemporary.size(), kSame, kTemporary, 0, kSame) == 0)
      leftovers.push_back(entry->path());
  }
  // Deleted only after the walk, so that no entry vanishes under the iterator.
  for (const fs::path& leftover : leftovers) fs::remove_all(leftover, error);
}

bool Files::Exists(const std::string& path) {
  std::error_code ignored;
  return fs::exists(path, ignored);
}

bool Files::Delete(const std::string& path) {
  std::error_code error;
  // When nothing was there the count is 0, which gives false. On an error the count is the largest
  // number there is, so the error must be asked too.
  return fs::remove_all(path, error) > 0 && !error;
}

void Files::MakeFolder(const std::string& path, FileAccess access) {
  std::error_code error;
  fs::create_directories(path, error);
  if (error) throw std::runtime_error("Can't make the folder " + path + ": " + error.message());
  if (access == FileAccess::kOwnerOnly) ::chmod(path.c_str(), 0700);
}

std::vector<std::string> Files::List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    names.push_back(entry->path().filename().string());
  std::sort(names.begin(), names.end());
  return names;
}

std::string Files::PutAside(const std::string& path) {
  std::string aside = path + ".damaged";
  // rename() would replace a file of that name, so a free one is looked for first.
  for (int number = 2; Exists(aside); ++number) aside = path + ".damaged-" + std::to_string(number);
  if (::rename(path.c_str(), aside.c_str()) != 0) Fail("put aside", path);
  return aside;
}

}  // namespace engine
