#pragma once

#include <array>
#include <span>
#include <vector>

#include <QRgb>

// Chooses the 256 colours that show a picture best, by the method of Anthony Dekker: a ring of neurons that
// each lean towards the pixels they are nearest to. All in whole numbers, so that a picture gives the same
// palette everywhere.
class NeuQuantQuantizer {
public:
  static constexpr int kColours = 256;

  // The more, the quicker and coarser: 1 looks at every pixel.
  NeuQuantQuantizer(std::span<const QRgb> pixels, int sampleFactor);

  // In the order that Find() numbers them by.
  const std::array<QRgb, kColours>& Palette() const { return m_palette; }
  int Find(QRgb colour) const;

private:
  using Colour = std::array<int, 3>;

  struct Neuron {
    Colour colour;
    int place;
  };

  void Learn(std::span<const QRgb> pixels, int sampleFactor);
  int FindWinner(const Colour& colour);
  void BuildIndex();

  std::array<Neuron, kColours> m_neurons;
  std::array<int, kColours> m_bias{};
  std::array<int, kColours> m_frequency;
  // Where to start looking, by the amount of green.
  std::array<int, 256> m_index{};
  std::array<QRgb, kColours> m_palette;
};
