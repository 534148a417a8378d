namespace engine {

FIELDS(Skeleton, Set, OnCompleted)

void Skeleton::Animate() {}

}  // namespace engine
