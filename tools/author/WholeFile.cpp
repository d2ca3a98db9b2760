/*
 * Reads and writes files in one piece; new bytes go to a file beside the old one, which a rename
 * then replaces, so readers see either the old content or the new.
 */
#include "tools/author/WholeFile.h"

#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace author {

// Call it right after the failure: another library call may change errno.
static std::runtime_error Failure(const std::string& path) {
  return std::runtime_error(path + ": " + std::strerror(errno));
}

std::string ReadWholeFile(const std::string& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw Failure(path);
  std::string bytes(std::filesystem::file_size(path), '\0');
  if (!in.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) throw Failure(path);
  return bytes;
}

void WriteWholeFile(const std::string& path, std::string_view bytes) {
  // Two threads may write the same file at once: each has its own until it is whole.
  static std::atomic<int> count = 0;
  std::string fresh = path + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".new";
  std::ofstream out(fresh, std::ios::binary | std::ios::trunc);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Closing flushes what is still buffered, so a full disk shows in the stream before the old file
  // is replaced.
  out.close();
  if (!out) throw Failure(fresh);
  std::filesystem::rename(fresh, path);
}

}  // namespace author
