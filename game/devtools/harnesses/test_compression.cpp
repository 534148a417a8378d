// An empty component for experiments, in the scene test_compression.
class TestCompression : public Component {};

FIELDS(TestCompression)
