// What a photo of the jelly world carries comes back out of it.
#include "modules/Jiggum/photo/AreaData.h"
#include "modules/Jiggum/photo/BlockCode.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using engine::Texture;

// Takes one source pixel for each pixel of the result and blends nothing: x * Width / size rounds
// down, so a photo 4 wide brought to size 2 gives its columns 0 and 2. At the photo's own size
// this is a plain copy.
static engine::Ref<Texture> Smaller(const Texture& photo, int size) {
  engine::Ref<Texture> small = engine::MakeAsset<Texture>(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      small->SetPixel(x, y, photo.Pixel(x * photo.Width() / size, y * photo.Height() / size));
  return small;
}

struct Photo : WithContent {
  const Salt salt = Salt::FromImage(Texture(8, 8, {200, 0, 255}));
};

TEST_F(Photo, HoldsAPieceOfTheWorld) {
  const Cell corner{-20, 3};
  const CompoundType mixed(JellyType::Red, JellyType::Water);
  AreaData area(corner, 14, 10);
  // Fills the diagonal from (0, 0) to (8, 8), which leaves (8, 7) empty for the check below. Add
  // takes cells of the world, JellyAt cells counted from the corner: what goes in at (-12, 11) is
  // read at (8, 8).
  for (int i = 0; i < 9; ++i) area.Add(corner + Cell{i, i}, Jelly(mixed));
  // With a width of 14 the last column is 13, so this is the first cell beyond the edge.
  area.Add(corner + Cell{14, 0}, Jelly(mixed));  // outside
  JellyObject platform(*BlueprintForType(JObjectType::MovingObject), corner + Cell{13, 9}),
      radio(*BlueprintForType(JObjectType::Radio), corner + Cell{2, 0});
  platform.Platform.Timeslot = 5;
  platform.Platform.MovementGridPosition = 20;
  radio.ToggleOn = true;
  area.Add(platform);
  area.Add(radio);
  ASSERT_EQ(area.Write(salt).size(), AreaData::kBytes);

  Texture photo(BlockCode::kPhoto, BlockCode::kPhoto, {200, 220, 255});
  // A photo without a code has to give nothing, or the later finds would prove little.
  EXPECT_EQ(BlockCode::Find(photo, AreaData::kBytes), "");
  BlockCode::Draw(photo, area.Write(salt));
  for (int size : {BlockCode::kPhoto, 512}) {
    AreaData read;
    ASSERT_TRUE(read.Read(BlockCode::Find(*Smaller(photo, size), AreaData::kBytes), salt)) << size;
    EXPECT_EQ(read.Width(), 14);
    EXPECT_EQ(read.JellyAt(8, 8).CompoundType, mixed);
    EXPECT_FALSE(read.JellyAt(8, 7) || read.JellyAt(13, 9) || read.JellyAt(14, 0) || read.ObjectAt(0, 0));
    ASSERT_TRUE(read.ObjectAt(13, 9) && read.ObjectAt(2, 0));
    EXPECT_EQ(read.ObjectAt(13, 9)->Platform.Timeslot, 5);
    EXPECT_EQ(read.ObjectAt(13, 9)->Platform.MovementGridPosition, 20);
    EXPECT_TRUE(read.ObjectAt(2, 0)->ToggleOn);
  }
  std::string damaged = area.Write(salt);
  // One flipped bit has to be enough for Read to refuse the whole area.
  damaged[100] ^= 1;
  EXPECT_FALSE(AreaData().Read(damaged, salt));
}

TEST_F(Photo, AForgedOneBringsNothingThatDoesNotExist) {
  const uint32_t kinds[] = {0x0200, 0x10, 0x02000001, 0xffffffff};
  AreaData area({}, 4, 1);
  // Write takes these kinds as they are. Read then succeeds as a whole and drops just the jellies,
  // leaving their cells empty.
  for (int i = 0; i < 4; ++i) area.Add({i, 0}, Jelly(CompoundType(kinds[i])));
  AreaData read;
  ASSERT_TRUE(read.Read(area.Write(salt), salt));
  for (int i = 0; i < 4; ++i) EXPECT_FALSE(read.JellyAt(i, 0)) << std::hex << kinds[i];
  // The same reader has just read a good area, and must still say no to one without width or
  // height.
  for (const auto& [width, height] : {std::pair(0, 5), {5, 0}, {0, 0}})
    EXPECT_FALSE(read.Read(AreaData({}, width, height).Write(salt), salt)) << width << " x " << height;
}
