// Draws the pieces of faces as a picture, a row a piece, a column a look: face CONTENT_FOLDER OUT.png
// SHEET... CONTENT_FOLDER is what the content was packed into; SHEET is like Eyes.
#include <cstdio>

#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/render/ImageFile.h"
#include "toolkit/pictures/faces/FacePainter.h"
#include "tools/author/WholeFile.h"

using namespace engine;

int main(int argc, char** argv) {
  if (argc < 4) return std::fprintf(stderr, "usage: face CONTENT_FOLDER OUT.png SHEET...\n"), 2;
  Types::AddFolders();
  std::string folder = argv[1];
  if (!Resources::Open(folder + "/store")) return 1;
  constexpr int kCell = 160;
  // The empty name stands for the piece at rest. The list must have kColumns entries, or the rows
  // below would shift.
  const char* looks[] = {"", "Happy", "Pleased", "Proud", "Surprised", "Disappointed", "Blink"};
  constexpr int kColumns = 7;
  std::vector<Texture*> cells;
  std::vector<Ref<Texture>> kept;
  for (int i = 3; i < argc; ++i) {
    Ref<Pictures::FaceSheet> sheet =
        Resources::Load<Pictures::FaceSheet>(std::string("Facelet/faces/") + argv[i]);
    if (!sheet) return std::fprintf(stderr, "There are no faces %s.\n", argv[i]), 1;
    for (const Pictures::FacePiece& piece : sheet->Pieces())
      for (const char* look : looks) {
        // A cell is added even when the piece lacks the look. Otherwise later cells would move up
        // and stand in the wrong column.
        kept.push_back(MakeAsset<Texture>(kCell, kCell));
        auto found = piece.looks.find(look);
        if (!*look || found != piece.looks.end())
          Pictures::PaintFace(piece, *look ? found->second : piece.rest, 1, *kept.back());
      }
  }
  // Divides without a rest, as each piece has added a full row of cells.
  int rows = static_cast<int>(kept.size()) / kColumns, width = kColumns * kCell;
  std::vector<Color32> pixels(static_cast<size_t>(width * rows * kCell), Color32(0xF3, 0xB9, 0x8D));
  for (size_t i = 0; i < kept.size(); ++i)
    for (int y = 0; y < kCell; ++y)
      for (int x = 0; x < kCell; ++x) {
        Color32 ink = kept[i]->Pixel(x, y);
        // Pixel rows count from the bottom, so the first piece gets the highest row: with 3 rows,
        // cell 0 goes to row 2 and cell 8 to row 1, column 1.
        int row = rows - 1 - static_cast<int>(i) / kColumns, column = static_cast<int>(i) % kColumns;
        Color32& under = pixels[static_cast<size_t>((row * kCell + y) * width + column * kCell + x)];
        // The ink's alpha is used only as its share: 0 leaves the background, 255 replaces it.
        // With its own alpha set to 1, the ink does not make the picture transparent.
        under = Lerp(Color(under), Color(ink).WithAlpha(1), static_cast<float>(ink.a) / 255);
      }
  author::WriteWholeFile(argv[2], ImageFile::EncodePng(pixels, width, rows * kCell));
  return 0;
}
