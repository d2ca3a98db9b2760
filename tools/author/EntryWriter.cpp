/*
 * Turns a tree or an asset into the bytes of one entry, along with the guids of the assets it
 * needs. Finish writes objects, components, own assets and class names in turn, because each part
 * may add to the tables of texts or assets that stand before it in the entry; then it joins the
 * parts in the order of the file. A writer serves one entry, since the tables, the numbers of
 * things and the buffer are its own.
 */
#include "tools/author/EntryWriter.h"

#include <algorithm>

namespace author {

using namespace engine;

EntryWriter::Entry EntryWriter::Write(const Tree& tree) { return EntryWriter().Finish(tree); }

EntryWriter::Entry EntryWriter::Write(const std::shared_ptr<OwnAsset>& asset) {
  EntryWriter writer;
  // The asset asked for becomes number 0, and those found in its fields follow. With an empty tree
  // no thing has a number, so a reference to one is written as none.
  writer.Own(asset);
  return writer.Finish({});
}

// The fields come last in the file, but tell which texts and assets stand before them.
EntryWriter::Entry EntryWriter::Finish(const Tree& tree) {
  // Comes before any writing, since a field may refer to a thing further down the tree.
  for (const ObjectDraft& root : tree.roots) Number(root);
  for (const ObjectDraft& root : tree.roots) WriteObject(root);
  std::string objects = std::exchange(out_.bytes, {});
  for (const ObjectDraft& root : tree.roots) WriteComponents(root);
  std::string components = std::exchange(out_.bytes, {});
  for (size_t i = 0; i < ownOrder_.size(); ++i) WriteRecord(ownOrder_[i]->fields);  // finds more on the way
  std::string assets = std::exchange(out_.bytes, {});
  std::vector<size_t> classes;
  // Must be done before the texts are counted, as the class names join them.
  for (const auto& asset : ownOrder_) classes.push_back(Text(asset->type->name));

  out_.Number(textOrder_.size());
  for (const std::string* text : textOrder_) {
    out_.Text(*text);
    out_.Byte(0);
  }
  out_.Number(classes.size());
  for (size_t name : classes) out_.Number(name);
  out_.Number(tree.roots.size());
  out_.bytes += objects + assets + components;
  return {std::move(out_.bytes), std::move(needs_)};
}

size_t EntryWriter::Text(const std::string& text) {
  auto [known, fresh] = texts_.emplace(text, textOrder_.size());
  // A map's keys stay in place as it grows, so the pointer remains good.
  if (fresh) textOrder_.push_back(&known->first);
  return known->second;
}

size_t EntryWriter::Own(const std::shared_ptr<OwnAsset>& asset) {
  // Goes by identity: an asset that two fields share is written once, while two that look alike
  // are written twice.
  auto [known, fresh] = owns_.emplace(asset.get(), ownOrder_.size());
  if (fresh) ownOrder_.push_back(asset);
  return known->second;
}

void EntryWriter::Number(const ObjectDraft& object) {
  // An object with two components and one child gives 0, 1, 2 and, for the child, 3.
  things_.emplace(object.thing, things_.size());
  for (const ComponentDraft& component : object.components) things_.emplace(component.thing, things_.size());
  for (const ObjectDraft& child : object.children) Number(child);
}

void EntryWriter::WriteObject(const ObjectDraft& object) {
  out_.Number(Text(object.name));
  // These bits say which of the optional parts below follow, so bits, parts and their order must
  // agree with the reader.
  out_.Byte(static_cast<uint8_t>((object.active ? kActive : 0) | (object.layer ? kHasLayer : 0) |
                                 (object.tag ? kHasTag : 0) | (object.position ? kHasPosition : 0) |
                                 (object.rotation ? kHasRotation : 0) | (object.scale ? kHasScale : 0)));
  if (object.layer) out_.Byte(static_cast<uint8_t>(*object.layer));
  if (object.tag) out_.Number(Text(*object.tag));
  if (object.position) out_.Raw(*object.position);
  if (object.rotation) out_.Raw(*object.rotation);
  if (object.scale) out_.Raw(*object.scale);
  out_.Number(object.components.size());
  // The lowest bit says whether the component is enabled: text 5 becomes 11 when it is and 10 when
  // it isn't.
  for (const ComponentDraft& component : object.components)
    out_.Number(Text(component.type->name) * 2 + component.enabled);
  out_.Number(object.children.size());
  for (const ObjectDraft& child : object.children) WriteObject(child);
}

// Goes through the tree in the same order as WriteObject, because nothing in a record says which
// component it belongs to.
void EntryWriter::WriteComponents(const ObjectDraft& object) {
  for (const ComponentDraft& component : object.components) WriteRecord(component.fields);
  for (const ObjectDraft& child : object.children) WriteComponents(child);
}

void EntryWriter::WriteRecord(const Value& record) {
  out_.Number(record.fields.size());
  for (const auto& [name, value] : record.fields) {
    out_.Number(Text(name));
    // The value is written into an emptied buffer and then goes in as one text. Each call keeps
    // what stood before, so records can lie within records.
    std::string before = std::exchange(out_.bytes, {});
    WriteCoded(value);
    std::string written = std::exchange(out_.bytes, std::move(before));
    out_.Text(written);
  }
}

void EntryWriter::WriteCoded(const Value& value) {
  // A thing that is no longer in the tree has no number; the reference to it becomes none.
  bool gone = value.code == ValueCode::kThing && !things_.contains(static_cast<int>(value.integer));
  // Items that share a code have it written once: three integers take one code instead of three.
  // Things are left out because each may be gone, and lists because each may be even or not.
  bool even = value.code == ValueCode::kList && value.items.size() > 1 &&
              value.items[0].code != ValueCode::kNone &&
              std::all_of(value.items.begin(), value.items.end(), [&](const Value& item) {
                return item.code == value.items[0].code && item.code != ValueCode::kThing &&
                       item.code != ValueCode::kList;
              });
  out_.Byte(static_cast<uint8_t>(gone ? ValueCode::kNone : even ? ValueCode::kEvenList : value.code));
  if (gone) return;
  if (!even) return WriteValue(value);
  out_.Number(value.items.size());
  out_.Byte(static_cast<uint8_t>(value.items[0].code));
  for (const Value& item : value.items) WriteValue(item);
}

void EntryWriter::WriteValue(const Value& value) {
  auto floats = [&](size_t count) {
    for (size_t i = 0; i < count; ++i) out_.Raw(value.floats[i]);
  };
  switch (value.code) {
    case ValueCode::kNone:
      return;
    case ValueCode::kInteger:
      return out_.Signed(value.integer);
    case ValueCode::kFloat:
      return out_.Raw(static_cast<float>(value.real));
    case ValueCode::kDouble:
      return out_.Raw(value.real);
    case ValueCode::kText:
      return out_.Number(Text(value.text));
    case ValueCode::kFloats2:
      return floats(2);
    case ValueCode::kFloats3:
      return floats(3);
    case ValueCode::kFloats4:
      return floats(4);
    case ValueCode::kFloats16:
      return floats(16);
    case ValueCode::kColor32:
      return out_.Raw(static_cast<uint32_t>(value.integer));
    case ValueCode::kList:
    case ValueCode::kEvenList:
      out_.Number(value.items.size());
      // Items of a mixed list carry their own codes.
      for (const Value& item : value.items) WriteCoded(item);
      return;
    case ValueCode::kRecord:
      return WriteRecord(value);
    case ValueCode::kThing:
      // WriteCoded has turned missing things into none, and even lists hold no things, so the
      // number is there.
      return out_.Number(things_.at(static_cast<int>(value.integer)));
    case ValueCode::kOwnAsset:
      return out_.Number(Own(value.own));
    case ValueCode::kAsset:
      out_.Raw(value.guid);
      // 0 stands for no class, so numbers move up by one: text 4 is written as 5.
      out_.Number(value.text.empty() ? 0 : Text(value.text) + 1);
      if (std::find(needs_.begin(), needs_.end(), value.guid) == needs_.end()) needs_.push_back(value.guid);
      return;
  }
}

}  // namespace author
