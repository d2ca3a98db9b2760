/*
 * Writes a made food as bytes and reads it again. Nothing in the bytes names a field, so Read()
 * must take them in the order and with the types that Write() used; a change to one needs the same
 * change in the other.
 */
#include "toolkit/food/FoodModel.h"

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"

using namespace engine;

namespace Toolkit {

template <class T>
static void WriteList(ByteWriter& out, const std::vector<T>& list) {
  out.Number(list.size());
  // Items go out as raw bytes, so T has to be a plain value that owns nothing elsewhere.
  for (const T& item : list) out.Raw(item);
}

template <class T>
static void ReadList(ByteReader& in, std::vector<T>& list) {
  list.resize(in.Count(sizeof(T)));
  for (T& item : list) item = in.Raw<T>();
}

void FoodModel::Write(ByteWriter& out) const {
  mesh.Write(out);
  WriteList(out, colors.matters);
  WriteList(out, colors.skins);
  WriteList(out, colors.loose);
  out.Raw(colors.deepest);
  out.Raw(colors.crust);
  out.Raw(colors.grained);
  out.Raw(colors.grain);
  out.Raw(colors.grainSize);
  // The array's size is fixed, so no count goes before it.
  for (Vector2 size : colors.pictureSizes) out.Raw(size);
  out.Raw(whole);
  out.Raw(boiled);
  out.Number(outlines.size());
  for (const std::vector<Vector2>& outline : outlines) WriteList(out, outline);
}

void FoodModel::Read(ByteReader& in) {
  mesh.Read(in);
  ReadList(in, colors.matters);
  ReadList(in, colors.skins);
  ReadList(in, colors.loose);
  colors.deepest = in.Raw<float>();
  colors.crust = in.Raw<float>();
  colors.grained = in.Raw<int>();
  colors.grain = in.Raw<Color32>();
  colors.grainSize = in.Raw<Vector2>();
  for (Vector2& size : colors.pictureSizes) size = in.Raw<Vector2>();
  whole = in.Raw<Bounds>();
  boiled = in.Raw<Color32>();
  outlines.resize(in.Count());
  for (std::vector<Vector2>& outline : outlines) ReadList(in, outline);
}

}  // namespace Toolkit
