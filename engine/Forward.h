#pragma once

/// Every class of the 2D layer, declared only: a header that holds pointers needs no more than this.
namespace engine {

class Ref;
template <class T> class RefPtr;
template <class T> class WeakPtr;

class Director;
class Scheduler;
class View;

class Node;
class Scene;
class ColorLayer;
class ClippingNode;

class Action;
class TimedAction;
class Speed;

class EventDispatcher;
class Touch;
class TouchListener;
class EventListener;

class Texture;
class SpriteFrame;
class Sprite;
class NineSlice;
class DrawNode;
class RenderTexture;
class ProgressSprite;
class Program;
class ProgramState;

class Label;
class BitmapLabel;
class DigitLabel;

class Widget;
class Layout;
class ImageView;
class Button;
class Text;
class BitmapText;
class DigitText;
class CheckBox;
class LoadingBar;
class Slider;
class TextField;
class EditBox;
class ScrollView;
class ListView;
class PageView;
class RichText;

class Timeline;
class Skeleton;
class SkeletonData;
class FrameAnimation;

struct Vec2;
struct Size;
struct Rect;
struct Color;

} // namespace engine
