#include "view/commands/MeshCommands.h"

namespace {

constexpr auto kIsMesh = When::CurrentIs<ObjectKind::Mesh>;

constexpr Command kCommands[] = {
    {.id = 131,
     .text = "MeshFill",
     .prompt = "Fill with colours on a mesh",
     .icon = "view-grid",
     .enabled = When::CurrentIs<ObjectKind::Shape, ObjectKind::Curve, ObjectKind::Mesh>},
    {.id = 33800,
     .text = "Add Intersection",
     .prompt = "Add a row and a column through this place",
     .enabled = kIsMesh},
    {.id = 33801, .text = "Add Row", .prompt = "Add a row through this place", .enabled = kIsMesh},
    {.id = 33802, .text = "Add Column", .prompt = "Add a column through this place", .enabled = kIsMesh},
    {.id = 33803,
     .text = "Delete Intersection",
     .prompt = "Delete the row and the column of the node",
     .enabled = kIsMesh},
    {.id = 33804, .text = "Delete Row", .prompt = "Delete the row of the node", .enabled = kIsMesh},
    {.id = 33808, .text = "Delete Column", .prompt = "Delete the column of the node", .enabled = kIsMesh},
    {.id = 33844,
     .text = "Increase Horizental Fill Intensity",
     .prompt = "Let the colours reach further to the sides",
     .enabled = kIsMesh},
    {.id = 33845,
     .text = "Decrease Horizental Fill Intensity",
     .prompt = "Let the colours reach less far to the sides",
     .enabled = kIsMesh},
    {.id = 33846,
     .text = "Increase Vertical Fill Intensity",
     .prompt = "Let the colours reach further up and down",
     .enabled = kIsMesh},
    {.id = 33847,
     .text = "Decrease Vertical Fill Intensity",
     .prompt = "Let the colours reach less far up and down",
     .enabled = kIsMesh},
    {.id = 33857,
     .text = "Apply to Current Row",
     .prompt = "Give the colour to the whole row",
     .enabled = kIsMesh},
    {.id = 33855,
     .text = "Apply to Current Column",
     .prompt = "Give the colour to the whole column",
     .enabled = kIsMesh},
    {.id = 33849,
     .text = "Remove MeshNode Color",
     .prompt = "Take the colour of the node away",
     .enabled = kIsMesh},
    {.id = 33856,
     .text = "Clear All MeshNodes",
     .prompt = "Take the colours of all nodes away",
     .enabled = kIsMesh},
};

}  // namespace

std::span<const Command> MeshCommands() { return kCommands; }
