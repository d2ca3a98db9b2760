/*
 * Turns a folder into bytes and back by recursion. Each level is a count of inner folders, each
 * with its name and its own level, then a count of files, each with name, length and content. A
 * folder with just a file "a" of 3 bytes gives 0, 1, "a", 3 and the bytes. Pack and Unpack must
 * keep to the same order, as nothing in the bytes marks what comes next.
 */
#include "modules/Jiggum/saves/PackedFiles.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <vector>

namespace fs = std::filesystem;
using engine::ContentError;

namespace Jiggum {

// Folders and files that end in .meta are left out of the pack. The order is that of the
// directory, which isn't fixed.
static std::vector<fs::path> EntriesOf(const std::string& folder, bool folders) {
  std::vector<fs::path> entries;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder))
    if (entry.is_directory() == folders && entry.path().extension() != ".meta")
      entries.push_back(entry.path());
  return entries;
}

void PackedFiles::Pack(const std::string& folder, engine::ByteWriter& writer) {
  const std::vector<fs::path> folders = EntriesOf(folder, true), files = EntriesOf(folder, false);
  writer.Raw(static_cast<int32_t>(folders.size()));
  for (const fs::path& inner : folders) {
    writer.Text(inner.filename().string());
    Pack(inner, writer);
  }
  writer.Raw(static_cast<int32_t>(files.size()));
  for (const fs::path& file : files) {
    std::ostringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    writer.Text(file.filename().string());
    writer.Raw(static_cast<int32_t>(bytes.str().size()));
    writer.bytes += bytes.str();
  }
}

// Nothing is ever written outside of the folder.
static std::string SafeName(engine::ByteReader& reader) {
  const std::string name(reader.Text());
  if (name.empty() || name == "." || name == ".." || name.find_first_of("/\\") != std::string::npos)
    throw ContentError("a packed file may not be called \"" + name + "\"");
  return name;
}

void PackedFiles::Unpack(const std::string& folder, engine::ByteReader& reader) {
  // Made before anything is read, so empty folders come back too.
  fs::create_directories(folder);
  for (int32_t count = reader.Raw<int32_t>(); count > 0; --count) {
    const std::string name = SafeName(reader);
    Unpack(folder + "/" + name, reader);
  }
  for (int32_t count = reader.Raw<int32_t>(); count > 0; --count) {
    const std::string file = folder + "/" + SafeName(reader);
    const auto length = reader.Raw<int32_t>();
    // Checked before the cast, which would turn -1 into a huge unsigned length.
    if (length < 0) engine::ByteReader::Damaged();
    // The flush brings a full disk to light while the stream can still be tested; on closing, the
    // error would go unseen.
    if (!(std::ofstream(file, std::ios::binary) << reader.Bytes(static_cast<uint64_t>(length)) << std::flush))
      throw std::runtime_error(file + " can't be written");
  }
}

}  // namespace Jiggum
