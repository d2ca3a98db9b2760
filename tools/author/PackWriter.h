#pragma once
// Writes a packed content file. Entries with the same bytes are stored once.
#include <map>
#include <string>
#include <vector>

#include "engine/content/PackFile.h"

namespace author {

class PackWriter {
 public:
  // Pictures and sounds are small already.
  enum class Squeeze : bool { kNo, kYes };
  void Add(engine::PackEntry entry, const std::string& bytes, Squeeze squeeze = Squeeze::kYes);
  // Replaces the file in one go. Throws std::runtime_error when it can't be written.
  void Write(const std::string& file);

 private:
  struct Stored {
    uint64_t offset, size;
  };
  std::string data_ = std::string(sizeof(engine::PackFile::Header), '\0');
  std::map<engine::Hash128, Stored> stored_;
  std::vector<engine::PackEntry> entries_;
};

engine::Hash128 HashOf(std::string_view bytes);

}  // namespace author
