"""Paints SVG in this process, with the library behind rsvg-convert: starting a program takes longer than most pictures."""
import ctypes
from ctypes import POINTER, byref, c_char_p, c_double, c_int, c_size_t, c_ubyte, c_uint, c_void_p

cairo, rsvg, gio, gobject = (ctypes.CDLL(name) for name in
                             ('libcairo.so.2', 'librsvg-2.so.2', 'libgio-2.0.so.0', 'libgobject-2.0.so.0'))
WRITE = ctypes.CFUNCTYPE(c_int, c_void_p, POINTER(c_ubyte), c_uint)
ARGB32, UNLIMITED, DPI = 0, 1, 96


class Rectangle(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ('x', 'y', 'width', 'height')]


def declare(library, name, result, *arguments):
    function = getattr(library, name)
    function.restype, function.argtypes = result, arguments


declare(cairo, 'cairo_image_surface_create', c_void_p, c_int, c_int, c_int)
declare(cairo, 'cairo_create', c_void_p, c_void_p)
declare(cairo, 'cairo_set_source_surface', None, c_void_p, c_void_p, c_double, c_double)
declare(cairo, 'cairo_paint', None, c_void_p)
declare(cairo, 'cairo_status', c_int, c_void_p)
declare(cairo, 'cairo_destroy', None, c_void_p)
declare(cairo, 'cairo_surface_destroy', None, c_void_p)
declare(cairo, 'cairo_surface_write_to_png_stream', c_int, c_void_p, WRITE, c_void_p)
declare(gio, 'g_memory_input_stream_new_from_data', c_void_p, c_char_p, c_size_t, c_void_p)
declare(gobject, 'g_object_unref', None, c_void_p)
declare(rsvg, 'rsvg_handle_new_from_stream_sync', c_void_p, c_void_p, c_void_p, c_int, c_void_p, POINTER(c_void_p))
declare(rsvg, 'rsvg_handle_set_dpi', None, c_void_p, c_double)
declare(rsvg, 'rsvg_handle_render_document', c_int, c_void_p, c_void_p, POINTER(Rectangle), POINTER(c_void_p))


class Surface:
    def __init__(self, width, height):
        self.surface = cairo.cairo_image_surface_create(ARGB32, width, height)
        self.context = cairo.cairo_create(self.surface)

    def __enter__(self):
        return self

    def __exit__(self, *_):
        cairo.cairo_destroy(self.context)
        cairo.cairo_surface_destroy(self.surface)

    def draw(self, page, width, height):
        stream = gio.g_memory_input_stream_new_from_data(page, len(page), None)
        handle = rsvg.rsvg_handle_new_from_stream_sync(stream, None, UNLIMITED, None, byref(c_void_p()))
        if not handle:
            raise ValueError('this is no SVG')
        rsvg.rsvg_handle_set_dpi(handle, DPI)
        if not rsvg.rsvg_handle_render_document(handle, self.context, Rectangle(0, 0, width, height), byref(c_void_p())):
            raise ValueError('this SVG can\'t be painted')
        gobject.g_object_unref(handle)
        gobject.g_object_unref(stream)

    def put(self, other, x, y):
        cairo.cairo_set_source_surface(self.context, other.surface, x, y)
        cairo.cairo_paint(self.context)

    def png(self):
        parts = []

        @WRITE
        def write(_, data, length):
            parts.append(ctypes.string_at(data, length))
            return 0

        if cairo.cairo_status(self.context) or cairo.cairo_surface_write_to_png_stream(self.surface, write, None):
            raise ValueError('no picture came of it')
        return b''.join(parts)


def paint(width, height, text, windows):
    """A PNG. Each window (x, y, width, height, frame, drawing) shows what a drawing has within its frame; the drawing
    may use what `text` holds. They are painted one by one: a shadow costs as much as the whole page is large."""
    with Surface(width, height) as sheet:
        for x, y, w, h, frame, drawing in windows:
            page = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{w:g}" height="{h:g}"'
                    f' viewBox="{" ".join(f"{number:g}" for number in frame)}" preserveAspectRatio="none"'
                    f' font-family="WenQuanYi Micro Hei"><defs>{text}</defs>{drawing}</svg>')
            with Surface(round(w), round(h)) as window:
                window.draw(page.encode(), w, h)
                sheet.put(window, x, y)
        return sheet.png()
