#include "commands/BitmapCommands.h"

#include "commands/PictureEffects.h"
#include "commands/ToolCommand.h"
#include "dialogs/image/AnimatedGIFDlg.h"
#include "dialogs/image/ImageDialogs.h"
#include "dialogs/image/ImageMakingDialogs.h"
#include "dialogs/image/ImageMixDialogs.h"
#include "dialogs/image/PhotoEffectDlg.h"
#include "document/editing/PhotoEffects.h"
#include "view/FileDrop.h"

namespace {

using namespace PictureEffects;
using K = PixelEditKind;

// Slanted edges don't get slanted again.
bool CanBevel(const CDiagramObject& object) {
  return HasPixels(object) && !static_cast<const CImageObject&>(object).FindEdit(K::Bevel);
}
void Bevel(Workspace& workspace) { EditPixels(workspace.ActivePage(), {K::Bevel}, CanBevel); }

void MakeTransparent(Workspace& workspace) {
  if (ClearBackground(workspace.ActivePage()))
    workspace.ShowStatus(QObject::tr("Choose it once more where enclosed places are to go, too."));
}

template <const std::array<int, 11>& kernel>
void Filter(Workspace& workspace) {
  EditPixels(workspace.ActivePage(), {K::Kernel, std::vector<float>(kernel.begin(), kernel.end())});
}
constexpr auto Soften = Filter<kSoften>;
constexpr auto Sharpen = Filter<kSharpen>;
constexpr auto ShowEdges = Filter<kEdges>;
constexpr auto Emboss = Filter<kRelief>;

constexpr Command ForPictures(CommandId id, const char* text, const char* prompt, void (*run)(Workspace&),
                              const char* icon = "") {
  return {.id = id, .text = text, .prompt = prompt, .icon = icon, .run = run, .enabled = IsPicture};
}

constexpr Command kCommands[] = {
    {.id = CommandId::InsertImage,
     .text = "Insert Image",
     .prompt = "Put a picture file on the page",
     .words = "photo picture add jpg png",
     .icon = "insert-image",
     .pageKey = {Qt::Key_I, PageKey::ControlOrShift},
     .run = OnInsertImage},
    {.id = CommandId::SelectPixelRectangle,
     .text = "Rectangle Selection",
     .prompt = "Select a rectangle of the picture",
     .icon = "tool_rect_selection",
     .run = SelectPart<SelectionShape::Rectangle>,
     .enabled = IsPicture,
     .checked = IsSelectingPart<SelectionShape::Rectangle>},
    {.id = CommandId::SelectPixelEllipse,
     .text = "Ellipse Selection",
     .prompt = "Select an ellipse of the picture",
     .icon = "tool_elliptical_selection",
     .run = SelectPart<SelectionShape::Ellipse>,
     .enabled = IsPicture,
     .checked = IsSelectingPart<SelectionShape::Ellipse>},
    {.id = CommandId::SelectPixelsFreehand,
     .text = "Freehand Selection",
     .prompt = "Select a part of the picture freehand",
     .icon = "edit-select-lasso",
     .run = SelectPart<SelectionShape::Freehand>,
     .enabled = IsPicture,
     .checked = IsSelectingPart<SelectionShape::Freehand>},
    ForPictures(CommandId::CropImage, "Crop", "Keep only the selected part of the picture", OnCrop,
                "transform-crop"),
    ForPictures(CommandId::TrimImage, "Trim", "Cut the selected part out of the picture", OnTrim, "edit-cut"),
    {.id = CommandId::ResampleImage,
     .text = "Resample",
     .prompt = "Give the picture another number of pixels",
     .words = "resolution dpi",
     .icon = "transform-scale",
     .run = ShowResizePhotoDlg,
     .enabled = IsPicture},
    {.id = CommandId::ShowImageInEllipse,
     .text = "Show in Ellipse Shape",
     .prompt = "Show the picture in an ellipse",
     .icon = "draw-ellipse",
     .run = ShowInShape<FrameShape::Ellipse>,
     .enabled = IsPhoto,
     .checked = IsInShape<FrameShape::Ellipse>},
    {.id = CommandId::ShowImageInRoundRectangle,
     .text = "Show in Round Rectangle",
     .prompt = "Show the picture in a round rectangle",
     .icon = "draw-rectangle-rounded",
     .run = ShowInShape<FrameShape::RoundRectangle>,
     .enabled = IsPhoto,
     .checked = IsInShape<FrameShape::RoundRectangle>},
    ForPictures(CommandId::LightenImage, "&Lighten", "Make the picture lighter", Apply<K::Brightness, 10, 0>,
                "brightness-high"),
    ForPictures(CommandId::DarkenImage, "&Darken", "Make the picture darker", Apply<K::Brightness, -10, 0>,
                "brightness-low"),
    ForPictures(CommandId::MoreContrast, "M&ore Contrast", "Increase the contrast",
                Apply<K::Brightness, 0, 10>, "contrast"),
    ForPictures(CommandId::LessContrast, "L&ess Contrast", "Reduce the contrast",
                Apply<K::Brightness, 0, -10>),
    ForPictures(CommandId::MoreSaturation, "More Saturation", "Stronger colors", Apply<K::Saturation, 25>,
                "adjusthsl"),
    ForPictures(CommandId::LessSaturation, "Less Saturation", "Paler colors", Apply<K::Saturation, -25>),
    ForPictures(CommandId::ImageColorBalance, "Color Balance", "Shift the colors of the picture",
                ShowImageColorBalanceDlg, "adjustrgb"),
    ForPictures(CommandId::GrayScale, "Gray Scale", "Show the picture in gray", Apply<K::Grey>,
                "color-mode-black-white"),
    ForPictures(CommandId::InvertImage, "Invert", "Turn every color into its opposite", Apply<K::Invert>,
                "invertimage"),
    ForPictures(CommandId::ColorizeImage, "Colorize", "Tint the picture with one color", OnColorize,
                "colorfx"),
    ForPictures(CommandId::SolarizeImage, "Solarize", "Invert the light parts",
                [](Workspace& workspace) { AskForLevel<K::Solarize, 255, 128>(workspace, "Solarize"); }),
    ForPictures(
        CommandId::ThresholdImage, "Threshold", "Only black and white",
        [](Workspace& workspace) { AskForLevel<K::Threshold, 255, 128>(workspace, "Threshold"); },
        "adjustlevels"),
    ForPictures(CommandId::PosterizeImage, "Posterize", "Reduce the number of colors",
                [](Workspace& workspace) { AskForLevel<K::Posterize, 10, 4>(workspace, "Posterize"); }),
    ForPictures(CommandId::SepiaImage, "Sepia", "Show the picture in brown",
                [](Workspace& workspace) { AskForLevel<K::Sepia, 100, 30>(workspace, "Sepia"); }),
    ForPictures(CommandId::DitherImage, "Dither", "Black and white dots", Apply<K::Dither>),
    ForPictures(CommandId::ClearImageBackground, "Make Transparent Background",
                "Let the background show through", MakeTransparent),
    {.id = CommandId::PickImageColor,
     .text = "Color Picker",
     .prompt = "Take up a color of the picture",
     .icon = "color-picker",
     .run = UseTool<ToolId::ColourPicker>,
     .enabled = IsPicture,
     .checked = IsToolInUse<ToolId::ColourPicker>},
    ForPictures(CommandId::FadeImageEdges, "&Edge Fade", "Fade the picture out to its edges",
                ShowImageEdgeFadeDlg),
    ForPictures(CommandId::FadeImageInside, "Inner Fade", "Fade the picture out from a center",
                ShowInnerFadeDlg),
    ForPictures(CommandId::FadeImagePart, "Fade", "Fade the selected part out", OnFadePart),
    ForPictures(CommandId::FadeImageCircle, "Circle Fade", "Fade the picture out in a circle",
                Apply<K::FadeCircle>),
    {.id = CommandId::AddImageBorder,
     .text = "&Add Border",
     .prompt = "Put a border round the picture",
     .icon = "draw-rectangle",
     .run = ShowImageBorderDlg,
     .enabled = IsPhoto},
    ForPictures(CommandId::AddImageFrame, "Add Frame", "Put a picture frame round the picture",
                ShowImageFrameDlg, "insert-image"),
    ForPictures(CommandId::AddImageShadow, "Add Shadow", "Give the picture a shadow", ShowImageShadowDlg,
                "drop-shadow"),
    {.id = CommandId::BevelImage,
     .text = "Beveled Effect",
     .prompt = "Give the picture slanted edges",
     .icon = "bevel",
     .run = Bevel,
     .enabled = When::Allows<CanBevel, ObjectKind::Image>},
    {.id = CommandId::TearImageEdge,
     .text = "Torn Edge",
     .prompt = "Tear the edges of the picture",
     .run = ShowTornEdgeDlg,
     .enabled = IsPhoto},
    ForPictures(CommandId::AddNoise, "Add Noise", "Strew dots over the picture", ApplyAtRandom<K::Noise>),
    ForPictures(CommandId::BlurImage, "Blur", "Blur the picture a little", Apply<K::Blur>, "blurimage"),
    ForPictures(CommandId::SoftenImage, "Soften", "Soften the picture", Soften),
    ForPictures(CommandId::GaussianBlurImage, "Gaussian Blur", "Blur the picture evenly",
                Apply<K::GaussianBlur>),
    ForPictures(CommandId::MedianImage, "Median", "Take single dots out", Apply<K::Median>),
    ForPictures(CommandId::SmokeImage, "Smoke", "Draw smoke over the picture", OnSmoke),
    ForPictures(CommandId::SharpenImage, "Sharpen", "Make the edges sharper", Sharpen),
    ForPictures(CommandId::ShowImageEdges, "Edge", "Show only the edges", ShowEdges),
    ForPictures(CommandId::EmbossImage, "Emboss", "Show the picture as a relief", Emboss),
    ForPictures(CommandId::ErodeImage, "Erode", "Let the dark parts grow",
                [](Workspace& workspace) { AskForLevel<K::Erode, 10, 3>(workspace, "Erode"); }),
    ForPictures(CommandId::DilateImage, "Dilate", "Let the light parts grow",
                [](Workspace& workspace) { AskForLevel<K::Dilate, 10, 3>(workspace, "Dilate"); }),
    ForPictures(CommandId::JitterImage, "Jitter", "Shake the pixels", OnJitter),
    ForPictures(CommandId::EngraveImage, "Engrave", "Show the picture as an engraving", Apply<K::Engrave>),
    ForPictures(CommandId::ContourImage, "Contour", "Draw the contours", Apply<K::Contour>),
    ForPictures(CommandId::OilPaintImage, "Oil Paint", "Paint the picture in oil", Apply<K::OilPaint, 10>,
                "draw-brush"),
    ForPictures(CommandId::TextureImage, "Texture", "Lay a texture over the picture", OnTexture, "texture"),
    ForPictures(CommandId::PixelateImage, "Pixelate", "Make the selected part unrecognizable", OnPixelate),
    ForPictures(CommandId::PunchImage, "Punch", "Bulge the picture", Apply<K::Distort, 0, 100>),
    ForPictures(CommandId::PinchImage, "Pinch", "Pinch the picture", Apply<K::Distort, 1, 100>),
    ForPictures(CommandId::TwirlImage, "Twirl", "Twirl the picture", Apply<K::Distort, 2, 100>),
    ForPictures(CommandId::CylinderImage, "Cylinder", "Roll the picture round a cylinder",
                Apply<K::Distort, 3, 100>),
    ForPictures(CommandId::BathroomImage, "Bathroom", "Look through ribbed glass", Apply<K::Distort, 4, 1>),
    ForPictures(CommandId::DirectImageEffects, "Direct Effects", "Choose from ready effects",
                ShowPhotoEffectDlg, "tools-wizard"),
    {.id = CommandId::MixImages,
     .text = "Mix",
     .prompt = "Mix two pictures",
     .run = ShowMixDlg,
     .enabled = IsPicture,
     .available = AreTwoPhotosSelected},
    {.id = CommandId::CombineImages,
     .text = "Combine",
     .prompt = "Combine two pictures",
     .run = ShowCombineDlg,
     .enabled = IsPicture,
     .available = AreTwoPhotosSelected},
    ForPictures(CommandId::TraceImage, "Trace Image", "Turn the picture into curves", ShowImageTraceDlg,
                "bitmap-trace"),
    {.id = CommandId::BreakMetafile,
     .text = "Break metafile into pieces",
     .prompt = "Put the parts of the drawing on the page as objects",
     .run = OnBreakMetafile,
     .enabled = IsMetafile},
    {.id = CommandId::AnimatedGif,
     .text = "Animated GIF",
     .prompt = "Make a moving picture of several",
     .icon = "media-playback-start",
     .run = CAnimatedGIFDlg::ShowFor},
    {.id = CommandId::InsertBarCode,
     .text = "Bar Code",
     .prompt = "Insert a bar code",
     .words = "barcode QR EAN",
     .icon = "view-barcode",
     .run = ShowBarCodeDialog},
};

}  // namespace

std::span<const Command> BitmapCommands() { return kCommands; }
