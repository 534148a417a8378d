namespace engine {

FIELDS(AnimatorState, Name, Sets, Next, Loop)
FIELDS(AnimatorChange, From, To, When)
FIELDS(AnimatorTimelines, Set)
FIELDS(Animator, States, Changes, Trigger, Play, OnState)

void Animator::Trigger(const std::string& name) {}
void Animator::Play(const std::string& state) {}
void Animator::Enabled() {}
void Animator::Animate() {}

}  // namespace engine
