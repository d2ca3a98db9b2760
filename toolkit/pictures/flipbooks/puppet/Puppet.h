#pragma once
// Who is moved: measures of the body, and flat shapes that hang on it. Units are those of the drawing; the
// origin of the figure is on the ground between its feet, that of shapes where they hang.
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"
#include "toolkit/pictures/flipbooks/puppet/PuppetMotion.h"

namespace Toolkit {

// In content a line: "Head FFDDBF oval 0,0 62,66 shade 30". The puppets' README has all its words.
struct PuppetShape {
  enum class Place : uint8_t { kBehind, kBody, kHead, kFace, kFront } place = Place::kBody;
  enum class Form : uint8_t { kOval, kBlob, kSheet } form = Form::kOval;
  enum class Seen : uint8_t { kAlways, kFront, kBack, kOn, kOff, kGhost } seen = Seen::kAlways;
  engine::Color color, fade{0, 0, 0, 0};
  float shade = 0, turn = 0, repeat = 1;
  engine::Vector2 hinge, slide, step;
  float swing = 0, squeeze = 1;
  std::vector<engine::Vector2> points;
  std::vector<uint8_t> corners;  // by point
  void Fields(engine::FieldVisitor& f);
  void ReadText(std::string_view text);
  std::vector<engine::Vector2> Outline(float wave) const;
  bool IsSeen(const PuppetPose& pose) const;

 private:
  void ReadOption(const std::vector<std::string>& words, size_t& at);
};

struct PuppetVoice {
  std::string name;
  std::vector<engine::Ref<engine::AudioClip>> clips;
  void Fields(engine::FieldVisitor& f);
};

class Puppet : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::vector<engine::Ref<engine::AudioClip>> Sounds(const std::string& name) const;
  float SecondsOf(const PuppetMotion& motion) const;

  float m_Scale = 1 / 180.0f;       // of the drawing, in the world
  engine::Vector2 m_Legs{20, 64};   // from the middle to a hip, and how high it is
  engine::Vector2 m_Arms{40, 100};  // from the hips to a shoulder
  engine::Vector2 m_Neck{0, 122};   // from the hips
  float m_HeadHeight = 60;          // from the neck to the middle of the head
  float m_Chin = 0;                 // how far below it the chin is, which sinks when the mouth opens wide
  float m_Middle = 64;              // how high the point is that it turns about
  engine::Vector3 m_Glow;           // of a lamp that is on: its middle, and how far it reaches
  float m_LegWidth = 26, m_ArmWidth = 22, m_ArmLength = 62;
  engine::Color m_LegColor, m_ShoeColor, m_SleeveColor, m_SkinColor, m_BrowColor;
  engine::Vector2 m_Eyes{18, 0};  // from the middle of the head to an eye
  engine::Vector2 m_Mouth{0, -36};
  float m_EyeSize = 15, m_MouthSize = 12, m_FaceTurn = 14;
  float m_WalkSeconds = 1, m_RunSeconds = 0.5f, m_Stride = 1;
  std::vector<PuppetShape> m_Shapes;  // the farthest first
  std::vector<PuppetTrack> m_Manner;  // added to all its motions
  std::vector<PuppetVoice> m_Voice;
  engine::Ref<Puppet> m_Friend;  // who does the same beside it, a little later
  engine::Vector2 m_FriendAt;
  float m_FriendDelay = 0;
};

}  // namespace Toolkit
