#pragma once
// A folder with all that lies in it, as one row of bytes: its folders, then its files, each by its name.
#include <string>

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"

namespace Jiggum {

class PackedFiles {
 public:
  static void Pack(const std::string& folder, engine::ByteWriter& writer);
  // Throws ContentError at a name that leads out of the folder, or when the bytes end too early.
  static void Unpack(const std::string& folder, engine::ByteReader& reader);
};

}  // namespace Jiggum
