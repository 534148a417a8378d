namespace engine {

FIELDS(Walker, Speed, Acceleration, TurnSpeed, StopDistance, Areas, CrossesLinks)

void Walker::Animate() {}

}  // namespace engine
