// A blank for trials, in the scene test_compression.
class TestCompression : public Component {};

FIELDS(TestCompression)
