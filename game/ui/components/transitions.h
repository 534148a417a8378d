#pragma once

// Animates its element from one look to another.
class ATransitionComponent : public Component {
 public:
  virtual Answer<> Play() = 0;  // answers when it has finished
  virtual void Stop(bool isAnswering) = 0;
  virtual void Rewind() = 0;  // back to its first look
};

class FadeTransition : public ATransitionComponent {
 public:
  float StartVal = 0, EndVal = 1;
  float Duration = 0.5f;
  ::Ease Ease = Ease::OutSine;
  bool IsIgnoreTimeScale = false;

  Answer<> Play() override;
  void Stop(bool isAnswering) override;
  void Rewind() override { SetAlpha(StartVal); }
  void Disabled() override { Stop(false); }

 private:
  void SetAlpha(float alpha);
  Tween _fade;
  Answer<> _end;
};

// Lights up and fades away: <WhiteFlashEffect play="{Trigger}" inTransition="In" outTransition="Out"/>.
class WhiteFlashEffect : public Component {
 public:
  Ref<FadeTransition> InTransition, OutTransition;
  float OutDelay = 0;
  bool IgnoreTimeScale = false;

  void Play();
  void Disabled() override;

 private:
  Task<> Flash();
};
