namespace engine {

FIELDS(Visual, Color, Order, Materials)
FIELDS(Solid, Form, Shape, Size, Round, Top, Glow)
FIELDS(Light, ToSun, LampAt, Sun, Sky, Bounce, Lamp, Fog, Top, Bottom, LampPower, LampRadius, FogFrom, FogTo)

}  // namespace engine
