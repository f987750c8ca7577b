/*
 * Learns a palette from a picture's pixels and then finds the nearest palette entry for a colour.
 * The constructor does all the learning: it starts from a ramp of greys, lets Learn pull the
 * neurons towards the pixels, fixes the palette and last has BuildIndex sort the neurons for Find.
 * Each neuron keeps its first number as its place, which is what ties the sorted neurons to the
 * palette.
 */
#include "platform/NeuQuantQuantizer.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int kColourShift = 4;  // colours are learnt in sixteenths
constexpr int kBiasShift = 16;
constexpr int kRateShift = 10;
constexpr int kFrequencyGain = (1 << kBiasShift) >> kRateShift;
constexpr int kCycles = 100;
constexpr int kFirstAlpha = 1 << kRateShift;
constexpr int kRadiusShift = 6;
constexpr int kRadiusDecrease = 30;
constexpr int kPowerBias = 256;
constexpr int kFewestPixels = 503;

// Steps that visit every pixel of a picture before they come back to one.
int StepFor(size_t bytes) {
  // The steps are primes, so one that doesn't divide the count shares no factor with it, and the
  // walk meets each pixel before it repeats. 998 pixels are 2994 bytes, or 6 * 499, so they get
  // 491.
  for (const int step : {499, 491, 487})
    if (bytes % static_cast<size_t>(step) != 0) return step;
  return kFewestPixels;
}

}  // namespace

NeuQuantQuantizer::NeuQuantQuantizer(std::span<const QRgb> pixels, int sampleFactor) {
  for (int i = 0; i < kColours; ++i)
    m_neurons[i] = {{i << kColourShift, i << kColourShift, i << kColourShift}, i};
  m_frequency.fill((1 << kBiasShift) / kColours);
  // Without pixels the ramp of greys stays as the palette; Learn would divide by their number.
  if (!pixels.empty()) Learn(pixels, std::max(sampleFactor, 1));
  for (Neuron& neuron : m_neurons)
    for (int& part : neuron.colour) part = std::clamp(part >> kColourShift, 0, 255);
  for (const Neuron& neuron : m_neurons)
    m_palette[neuron.place] = qRgb(neuron.colour[0], neuron.colour[1], neuron.colour[2]);
  BuildIndex();
}

// The nearest neuron that has not won too often of late.
int NeuQuantQuantizer::FindWinner(const Colour& colour) {
  int nearest = 0, winner = 0;
  int leastDistance = INT32_MAX, leastBiased = INT32_MAX;
  for (int i = 0; i < kColours; ++i) {
    const Colour& own = m_neurons[i].colour;
    const int distance =
        std::abs(own[0] - colour[0]) + std::abs(own[1] - colour[1]) + std::abs(own[2] - colour[2]);
    // The shift brings the bias to sixteenths of a colour step. Being nearest once costs 64 << 10
    // = 65536, and 65536 >> 12 = 16, so the neuron then seems one whole step farther away.
    const int biased = distance - (m_bias[i] >> (kBiasShift - kColourShift));
    if (distance < leastDistance) {
      leastDistance = distance;
      nearest = i;
    }
    if (biased < leastBiased) {
      leastBiased = biased;
      winner = i;
    }
    // What a frequency loses its bias regains, so bias + frequency * 1024 stays the same for each
    // neuron. Below 1024 the loss is 0.
    const int loss = m_frequency[i] >> kRateShift;
    m_frequency[i] -= loss;
    m_bias[i] += loss << kRateShift;
  }
  // The nearest neuron is charged even where another one wins, which gives neglected neurons their
  // turn.
  m_frequency[nearest] += kFrequencyGain;
  m_bias[nearest] -= kFrequencyGain << kRateShift;
  return winner;
}

void NeuQuantQuantizer::Learn(std::span<const QRgb> pixels, int sampleFactor) {
  const bool isSmall = pixels.size() < static_cast<size_t>(kFewestPixels);
  if (isSmall) sampleFactor = 1;
  const size_t step = isSmall ? 1 : static_cast<size_t>(StepFor(pixels.size() * 3));
  const size_t visits = pixels.size() / static_cast<size_t>(sampleFactor);
  const size_t cycle = std::max<size_t>(1, visits / kCycles);
  const int alphaDecrease = 30 + (sampleFactor - 1) / 3;
  // The radius is kept in 64ths, so that it can shrink by less than one neuron at a time; reach is
  // its whole part, 32 at first.
  int alpha = kFirstAlpha, radius = (kColours / 8) << kRadiusShift, reach = kColours / 8;
  std::array<int, kColours / 8> power{};
  const auto setPowers = [&] {
    // The share falls with the square of the distance. With a reach of 32, a neighbour 16 away
    // gets (1024 - 256) * 256 / 1024 = 192 of 256, times alpha.
    for (int i = 0; i < reach; ++i)
      power[i] = alpha * ((reach * reach - i * i) * kPowerBias / (reach * reach));
  };
  const auto lean = [](Colour& own, const Colour& colour, int share, int whole) {
    // The share never exceeds the whole, so a part stays between its old value and the pixel's. At
    // most 262144 * 4080 is multiplied, which still fits an int.
    for (size_t part = 0; part < own.size(); ++part) own[part] -= share * (own[part] - colour[part]) / whole;
  };
  setPowers();
  size_t at = 0;
  for (size_t visit = 1; visit <= visits; ++visit) {
    const QRgb pixel = pixels[at];
    const Colour colour{qRed(pixel) << kColourShift, qGreen(pixel) << kColourShift,
                        qBlue(pixel) << kColourShift};
    const int winner = FindWinner(colour);
    lean(m_neurons[winner].colour, colour, alpha, kFirstAlpha);
    // Its neighbours follow, the farther the less.
    for (int away = 1; away < reach; ++away)
      for (const int neighbour : {winner - away, winner + away})
        if (neighbour >= 0 && neighbour < kColours)
          lean(m_neurons[neighbour].colour, colour, power[away], kPowerBias << kRateShift);
    at = (at + step) % pixels.size();
    if (visit % cycle != 0) continue;
    // The first time, alpha goes from 1024 to 990 and the radius from 2048 to 1980, a reach of 30.
    // Once alpha is below its divisor the whole-number division takes nothing more, so it never
    // gets to 0.
    alpha -= alpha / alphaDecrease;
    radius -= radius / kRadiusDecrease;
    reach = radius >> kRadiusShift;
    if (reach <= 1) reach = 0;
    setPowers();
  }
}

void NeuQuantQuantizer::BuildIndex() {
  std::ranges::stable_sort(m_neurons, {}, [](const Neuron& neuron) { return neuron.colour[1]; });
  for (int green = 0; green < 256; ++green) {
    const auto first =
        std::ranges::lower_bound(m_neurons, green, {}, [](const Neuron& neuron) { return neuron.colour[1]; });
    // Where no neuron has that much green, the search starts at the last one.
    m_index[green] = std::min(static_cast<int>(first - m_neurons.begin()), kColours - 1);
  }
}

int NeuQuantQuantizer::Find(QRgb pixel) const {
  // More than the greatest possible distance, 3 * 255 = 765, so the first neuron tried is always
  // taken.
  int best = 0, least = 1000;
  const auto tryOne = [&](int i) {
    const Colour& own = m_neurons[i].colour;
    const int green = std::abs(own[1] - qGreen(pixel));
    // All further ones in that direction differ at least as much.
    if (green >= least) return false;
    const int distance = green + std::abs(own[0] - qRed(pixel)) + std::abs(own[2] - qBlue(pixel));
    if (distance < least) {
      least = distance;
      best = m_neurons[i].place;
    }
    return true;
  };
  int up = m_index[qGreen(pixel)], down = up - 1;
  // Goes outwards from the starting point, one neuron up and one down in turn. A side is finished
  // when its green alone differs by the best distance so far, which the order by green makes
  // final.
  while (up < kColours || down >= 0) {
    if (up < kColours) up = tryOne(up) ? up + 1 : kColours;
    if (down >= 0) down = tryOne(down) ? down - 1 : -1;
  }
  return best;
}
