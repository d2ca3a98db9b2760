#pragma once
// Writes object trees and configuration assets as the app reads them.
#include <map>
#include <string>
#include <vector>

#include "engine/content/ByteWriter.h"
#include "tools/author/Draft.h"

namespace author {

class EntryWriter {
 public:
  struct Entry {
    std::string bytes;
    std::vector<engine::Hash128> needs;
  };
  static Entry Write(const Tree& tree);
  static Entry Write(const std::shared_ptr<OwnAsset>& asset);

 private:
  Entry Finish(const Tree& tree);
  size_t Text(const std::string& text);
  size_t Own(const std::shared_ptr<OwnAsset>& asset);
  void Number(const ObjectDraft& object);
  void WriteObject(const ObjectDraft& object);
  void WriteComponents(const ObjectDraft& object);
  void WriteRecord(const Value& record);
  void WriteCoded(const Value& value);
  void WriteValue(const Value& value);

  engine::ByteWriter out_;
  std::map<std::string, size_t> texts_;
  std::vector<const std::string*> textOrder_;
  std::map<const OwnAsset*, size_t> owns_;
  std::vector<std::shared_ptr<OwnAsset>> ownOrder_;
  std::map<int, size_t> things_;  // the places of those that are still there
  std::vector<engine::Hash128> needs_;
};

}  // namespace author
